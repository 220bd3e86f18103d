// How a term of the arena has ended: up, down, or neither.
#include "api/Prize.h"
#include "api/PvPArena.h"
#include "common/Time.h"
#include "engine/ui/Kit.h"
#include "model/open/Pvp.h"
#include "scenes/tower/Fanfare.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/Sound.h"
#include "widgets/Emblem.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::ArenaDivisionUpdate {
namespace {

using namespace HttpRequest::PvPArena;

// Stands in the table below, and also decides in SetSplitInfo() whether the rays are shown.
constexpr int kPromoted = 1;

// What the user sees and hears for each result. Rows are found by `type`, so their order doesn't
// matter, and a further result needs a row here to get words, colour and jingle.
constexpr struct Outcome {
    int type;  // as the server tells it; 2 and 3 both mean that the user goes down
    const char* words;
    Color ground;
    int jingle;  // a cue of the sounds for match results
} kOutcomes[] = {
    {kPromoted, "division_result_promote", palette::kGood, 1},
    {2, "division_result_demote", palette::kBad, 2},
    {3, "division_result_demote", palette::kBad, 2},
    {4, "division_result_remain", palette::kDusk, 3},
};

struct DivisionChange : Component, OwnLook {
    ELEMENT(Shared::Rays, mRays);
    ELEMENT(Label, mArenaPeriodTimeTxt);
    ELEMENT(Label, mSplitResultTxt);  // up, down, or neither
    ELEMENT(Shared::Logo, mDivisionEmblemPi);
    ELEMENT(Label, mDivisionNameTxt);

    void Dress() override;

    // Both elements run on one clock, the second with a delay: after 0.3 seconds the emblem is at
    // 0.3 and the words at -0.1, after 1 second they are at 1 and 0.6. Adding up the frame times
    // keeps the delay the same at any frame rate.
    void OnFrame() override {
        constexpr float kWordsAt = .4f;  // seconds; the emblem comes first
        mSeconds += Clock::deltaTime();
        engine::kit::grow(*mDivisionEmblemPi.node(), mSeconds);
        engine::kit::grow(*mSplitResultTxt.node(), mSeconds - kWordsAt);
    }

    float mSeconds = 0;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(DivisionChange, mResult);
    ELEMENT(Node, mRewards);
    ELEMENT(Label, mRewardTitleTxt, text("division_result_reward"), in(mRewards));
    ELEMENT(ItemIcon[5], mRewardPi, span(.19f), tall(124), in(mRewards));
    ELEMENT(Label, mRewardIntroTxt, text("division_result_notify_msg"), note, in(mRewards));
    ELEMENT(Button, mOkPi, text("common_ok"), filled);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(PvPArenaDivisionResultRequest::Create(), [this](auto reply) { mResult = reply->division_result_info; });
        // The music is only loaded here, since it begins after the jingle.
        AddJob(String(AbName::BGM::PvP) + ".cue");
        AddJob(String(AbName::BGM::PvP) + ".wave");
        AddJobLoadSe(AbName::SE::MatchResult);
    }

    void Show() override {
        SetBackKeyType(Normal);                    // the back key acts as OK
        mView->mResult->SetActive(bool(mResult));  // the server tells a result only once
        if (mResult) SetSplitInfo(*mView->mResult);
        // Without a result there is no prize list to read, so the slots get null instead.
        FillSlots(
            mView->mRewardPi, mResult ? mResult->prize_list : nullptr, unbound([](ItemIcon& icon, HttpRequest::SSvPrize& prize) {
                icon.UpdateContents({.mType = prize.type, .mId = prize.id, .mNum = prize.num, .mTouchable = false});
            }));
        mView->mOkPi->onClick = bind(this, &Scene::Close);
        constexpr float kJingleTime = 1;  // seconds
        // The jingle, if there is one, has been started in SetSplitInfo() above and gets this
        // second before the music.
        PlayBgmAfter(kJingleTime, AbName::BGM::PvP);
    }

    // Reads mResult without a check, so it may only be called when there is a result, as Show()
    // does. The period and the new division come first, since they don't depend on the kind of
    // result.
    void SetSplitInfo(DivisionChange& shown) {
        // The server's times are in seconds, the conversion takes milliseconds: 1,700,000,000
        // becomes 1,700,000,000,000. That doesn't fit into 32 bits, hence the int64_t.
        auto date = [](int64_t seconds) {
            return RORUR::Common::Time::UnixTime::ConvertDateTime(seconds * 1000).text(T("common_date_format_dmhs"));
        };
        shown.mArenaPeriodTimeTxt->SetText(
            T("common_from_date_to_date", date(mResult->term_begin_ts), date(mResult->term_end_ts)));
        shown.mDivisionEmblemPi->SetInfo(mResult->new_division, Shared::Logo::ArenaDiv);
        shown.mDivisionNameTxt->SetText(mResult->new_division_name);
        auto* outcome = std::ranges::find(kOutcomes, mResult->result_type, &Outcome::type);
        shown.mRays->mColor = palette::kGold;
        // Set before the early return below, so the rays are off for an unknown result too.
        shown.mRays->SetActive(mResult->result_type == kPromoted);
        // A type without a row still has its period and division shown, but gets no words, ground
        // or jingle.
        if (outcome == std::end(kOutcomes)) return;
        shown.mSplitResultTxt->SetText(T(outcome->words));
        engine::kit::plate(shown.node(), palette::faded(outcome->ground, .85f));
        Sound::PalvoSound::Play(AbName::SE::MatchResult, outcome->jingle);
    }

    // Goes straight to the arena only if mIsForceToArena is set and mSkipTROVEX isn't. In the
    // other three cases the hub is next, and it must be handed mSkipTROVEX and mWatchInfo, which
    // this scene has merely carried along.
    void OnBack2PreviousScene() override {
        // With mSkipTROVEX, the result of a championship is still to be watched. The hub leads there, and that comes first.
        bool leadsToArena = mBuilder->mIsForceToArena && !mBuilder->mSkipTROVEX;
        if (leadsToArena) return New<MatchPvP::Arena::Top::Builder>()->ChangeSceneNoReturn();

        auto hub = New<MatchPvP::Select::Builder>();
        hub->mSkipTROVEX = mBuilder->mSkipTROVEX;
        hub->mWatchInfo = mBuilder->mWatchInfo;
        hub->ChangeSceneNoReturn();
    }

    // Null if the reply brought no result, which Show() has to allow for.
    Ref<SSvPvPArenaDivisionResult> mResult;
};

// ---- Looks

void DivisionChange::Dress() {
    using namespace engine::kit;
    column(plate(node()), {.x = kMargin, .y = 30}, kMargin);
    room(node(), {.growX = 1, .growY = .5f});
    say(mArenaPeriodTimeTxt, 24);
    shout(mSplitResultTxt, 84);
    room(*mSplitResultTxt.node(), {.height = 120, .minHeight = 120, .growX = 1});

    Node& stage = row(box(node()));
    put(stage, mRays, mDivisionEmblemPi);
    room(stage, {.growX = 1, .growY = 1});
    crest(mDivisionEmblemPi, 280);
    room(*mDivisionEmblemPi.node(), {.width = 480, .height = 280, .growY = 1});

    Node& name = column(box(node()));
    put(name, mDivisionNameTxt);
    say(mDivisionNameTxt, 44);
    // The rays are in the same row as the emblem. Ignored by its layout, they keep their 560 by
    // 560 around the middle and don't push the emblem aside.
    pin(*mRays.node(), {.5f, .5f}, {560, 560}).GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
}

SCREEN("Prefabs/MatchPvP/pvp_division_update", .footer = false, .menu = false, .canTopUp = false, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::ArenaDivisionUpdate
