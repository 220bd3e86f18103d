// The great moments that the championship's stories call for: a round is won or lost, a champion is found.
#include "api/Championship.h"
#include "engine/ui/Kit.h"
#include "model/open/Championship.h"
#include "shell/scene/Screen.h"
#include "widgets/Emblem.h"
#include "widgets/LitSign.h"

namespace Palvo::Scenes::MatchPvP::TROVEX {
namespace {

using namespace HttpRequest;

// An emblem and great words over the story, until a tap.
struct EffectView : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Button, mBkBtnGo, behind);
    ELEMENT(Shared::Rays, mRays);
    ELEMENT(Shared::Logo, mLogoPi);
    ELEMENT(Label, Text_match_name);
    ELEMENT(Shared::Emblem, mTeamEmblemPI);
    ELEMENT(Label, Text_victory);
    ELEMENT(Label, Text_result);
    ELEMENT(Label, mTapTxt, text("trovex_result_tap"));

    void Dress() override;

    void Tell(const String& phase, const String& victory, const String& result) {
        Text_match_name->SetText(phase);
        Text_victory->SetText(victory);
        Text_result->SetText(result);
        mRays->mColor = palette::kGold;
        mRays->SetActive(!victory.empty());
    }

    // The emblem first, then the words one after the other.
    void OnFrame() override {
        constexpr float kStep = .4f;
        mSeconds += Clock::deltaTime();
        for (Node* first : {mRays.node(), mLogoPi.node(), mTeamEmblemPI.node()}) engine::kit::grow(*first, mSeconds);
        engine::kit::grow(*Text_victory.node(), mSeconds - kStep);
        bool hasVictory = mRays.node()->active();  // without that word, the result comes a step earlier
        engine::kit::grow(*Text_result.node(), mSeconds - (hasVictory ? 2 * kStep : kStep));
    }

    float mSeconds = 0;
};

}  // namespace

namespace ResultDrama::Effect {
namespace {

class Scene : public Screen<Builder, EffectView> {
    void Show() override {
        enum Staging { None, Plain, Victory, TwoLines };  // a victory has rays and larger words
        // By the result_type of the story: 1 tells that the club is out, 2 that it has got through, 4 that it is the champion.
        constexpr Staging kByType[] = {
            None, Plain, Victory, Plain, TwoLines, Plain, Victory, Plain, Victory, TwoLines, Victory, Plain};
        const SSvSkitPvPCSInfo& info = *mBuilder->mSkitPvPCSInfo;
        Staging staging = size_t(info.result_type) < std::size(kByType) ? kByType[info.result_type] : None;
        mView->mBkBtnGo->onClick = bind(this, &Scene::Close);
        mView->mTeamEmblemPI->SetActive(false);
        mView->mLogoPi->SetActive(staging != None);
        if (staging == None) return;
        mView->mLogoPi->SetInfo(info.event_emblem_id, Shared::Logo::TrovexEmblem);
        if (staging == Plain) mView->Tell(info.phase, "", info.result);
        else mView->Tell(info.phase, info.result, staging == TwoLines ? info.result_final : String(""));
    }
};

SCREEN("Prefabs/MatchPvP/trovex_result_effect")

}  // namespace
}  // namespace ResultDrama::Effect

namespace Support::ResultDrama::Effect {
namespace {

class Scene : public Screen<Builder, EffectView> {
    void Show() override {
        const SSvSkitPvPCSFinalVoteResult& vote = *mBuilder->mSkitPvPCSFinalVoteResult;
        mView->mBkBtnGo->onClick = bind(this, &Scene::Close);
        mView->mLogoPi->SetInfo(vote.event_emblem_id, Shared::Logo::TrovexEmblem);
        mView->mTeamEmblemPI->SetInfo(vote.emblem_id);
        mView->Tell(vote.tournament_title, T("event_arena_support_winner"), vote.team_name);
    }

    void OnDestroyScene() override {
        Screen::OnDestroyScene();
        if (!mBuilder->mSkitPvPCSFinalVoteResult->prize_cell_list.empty()) mBuilder->mNextDialog();
    }
};

SCREEN("Prefabs/MatchPvP/trovex_result_effect")

}  // namespace
}  // namespace Support::ResultDrama::Effect

// ---- Looks

void EffectView::Dress() {
    using namespace engine::kit;
    mBkBtnGo.node()->Fill();
    plate(stretched(node(), "Dim"), kPlate, 0);

    Node& light = stretched(node(), "Light");
    put(light, mRays);
    dock(*mRays.node(), {.5f, .5f}, {0, 130}, {760, 760});
    mRays->SetActive(false);

    Node& stage = column(box(node(), "Stage"), {}, 24);
    // Leaves room at both sides: when the words spring up, they are a tenth larger for a moment.
    dock(stage, {.5f, .5f}, {}, {640, 0});
    Node& emblems = row(box(stage));
    put(emblems, mLogoPi, mTeamEmblemPI);
    put(stage, Text_match_name, Text_victory, Text_result, mTapTxt);

    crest(mLogoPi, 260);
    crest(mTeamEmblemPI, 260);
    say(Text_match_name, 40);
    shout(Text_victory, 96);
    shout(Text_result, 60, kSoft);
    for (Label* words : {Text_match_name.get(), Text_victory.get(), Text_result.get()})
        room(words->node(), {.width = 0, .growX = 1});  // long names shrink to the width of the stage
    say(mTapTxt, 24, kSoft);

    // A tap on an emblem goes to the button behind it.
    mLogoPi->SetCatchesRays(false);
    mTeamEmblemPI->SetCatchesRays(false);
}

}  // namespace Palvo::Scenes::MatchPvP::TROVEX
