#include "scenes/home/Versus.h"

#include "api/Championship.h"
#include "framework/sound/BGM.h"
#include "model/open/Championship.h"
#include "model/open/Home.h"
#include "model/open/Pvp.h"

namespace Palvo::Scenes::HomeTop {

static void fadeMusic() { RORUR::Sound::BGM::Player::Stop(true, 1); }

void Versus::Enter() const {
    if (!mWatchInfo) return NextScene();
    auto question = New<Home::Top::TROVEXResultConfirmDialog::Builder>();
    question->mTitleText = mTitle;
    question->mMatchText = mMessage;
    question->mNextSeneResult = unbound([way = *this] { way.NextScene(); });
    question->mNextSeneMatch = unbound([way = *this] { way.SkipResult(); });
    question->AddScene();
}

void Versus::NextScene(int openAllResult) const {
    if (pvpcs_view_event_id > 0) {
        auto story = New<MatchPvP::TROVEX::ResultDrama::Builder>();
        story->mEventId = pvpcs_view_event_id;
        story->mOpenAllResult = openAllResult;
        story->ChangeScene();
    } else if (isDivisionDue) {
        fadeMusic();
        New<ArenaDivisionUpdate::Builder>()->ChangeSceneNoReturn();
    } else {
        New<MatchPvP::Select::Builder>()->ChangeScene();
    }
}

template <class Builder>
static void skipTo(const Versus& way) {
    auto next = New<Builder>();
    next->mSkipTROVEX = true;
    next->mWatchInfo = way.mWatchInfo;
    next->ChangeScene();
}

void Versus::SkipResult() const {
    if (!isDivisionDue) return skipTo<MatchPvP::Select::Builder>(*this);
    fadeMusic();
    skipTo<ArenaDivisionUpdate::Builder>(*this);
}

}  // namespace Palvo::Scenes::HomeTop
