/*
 * Chooses the scene that follows when the user heads for the matches against others. Enter() asks
 * first if there is a match to watch, and otherwise goes straight to NextScene(). The answer leads
 * to NextScene() or WatchMatch(), and both end in one scene change that depends on the fields of
 * the struct.
 */
#include "scenes/home/Versus.h"

#include "api/Championship.h"
#include "framework/sound/BGM.h"
#include "model/open/Championship.h"
#include "model/open/Home.h"
#include "model/open/Pvp.h"

namespace Palvo::Scenes::HomeTop {

static void fadeMusic() {
    constexpr bool kFades = true;
    constexpr float kSeconds = 1;
    RORUR::Sound::BGM::Player::Stop(kFades, kSeconds);
}

void Versus::Enter() const {
    if (!mWatchInfo) return NextScene();
    auto question = New<Home::Top::TROVEXResultConfirmDialog::Builder>();
    question->mTitleText = mTitle;
    question->mMatchText = mMessage;
    // The dialog answers after Enter() has returned, so both callbacks hold their own copy of the
    // struct.
    question->mNextSeneResult = unbound([way = *this] { way.NextScene(); });
    question->mNextSeneMatch = unbound([way = *this] { way.WatchMatch(); });
    question->AddScene();
}

void Versus::NextScene(Seen afterStory) const {
    // The story goes before the arena: with event 7 and isDivisionDue both set, only the story
    // opens here.
    if (pvpcs_view_event_id > 0) {
        auto story = New<MatchPvP::TROVEX::ResultDrama::Builder>();
        story->mEventId = pvpcs_view_event_id;
        story->mOpenAllResult = afterStory == Seen::AllResults ? 1 : 0;
        story->ChangeScene();
    } else if (isDivisionDue) {
        fadeMusic();
        New<ArenaDivisionUpdate::Builder>()->ChangeSceneNoReturn();
    } else {
        New<MatchPvP::Select::Builder>()->ChangeScene();
    }
}

// The page only passes the user on to the match that he wants to watch.
template <class Builder>
static void skipTo(const Versus& way) {
    auto next = New<Builder>();
    next->mSkipTROVEX = true;
    next->mWatchInfo = way.mWatchInfo;
    next->ChangeScene();
}

void Versus::WatchMatch() const {
    if (!isDivisionDue) return skipTo<MatchPvP::Select::Builder>(*this);
    fadeMusic();
    skipTo<ArenaDivisionUpdate::Builder>(*this);  // from there the way back leads home, unlike in NextScene()
}

}  // namespace Palvo::Scenes::HomeTop
