// The windows that tell what a card has brought the team: rest, time together, or better shape.
#include "scenes/nurture/Run.h"
#include "ui/Sound.h"
#include "widgets/LitSign.h"
#include "widgets/cards/PlayerDetailShield.h"

namespace Palvo::Scenes::StarChallenge {

constexpr int MAX_PLAYER_NUM = 3;

// `playable`: in how many matches he can still play, for a card that tells it.
static void showCard(PlayerDetailShield& card, const Player& player, std::optional<int> playable = {}) {
    // The usual kit is white until a reply of the club's own screens has brought it.
    auto kit = player ? KitOf(player) : nullptr;
    card.PopulateData(player, PlayerDetailShield::MixMode, {.mScModeActPt = playable, .mKit = kit});
    card.SetTouchable(false);
}

namespace Recovery::Dialog {
namespace {

struct Line : Component {
    ELEMENT(PlayerDetailShield, mBefore, span(.33f));
    ELEMENT(Label, mCountTxt, large, span(.34f));
    ELEMENT(PlayerDetailShield, mAfter, span(.33f));
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_recovery_dialog_title"), triumph);
    ELEMENT(Line[MAX_PLAYER_NUM], mLines);
    ELEMENT(Label, mMessageTxt, span(1));
    ELEMENT(Button, mConfirmBtn, text("common_confirm"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        int count = std::min(mBuilder->mPlayerDetailList.size(), MAX_PLAYER_NUM);
        String message = "";
        for (int i = 0; i < MAX_PLAYER_NUM; ++i) {
            Line& line = *mView->mLines[i];
            line.SetActive(i < count);
            if (i >= count) continue;

            auto& player = mBuilder->mPlayerDetailList[i];
            auto* playable = mBuilder->mPlayableList.find([&](auto& one) { return one.uid == player->uniq_id; });
            auto* after = mBuilder->mRecoveryDetailList.find([&](auto& one) { return one->uniq_id == player->uniq_id; });
            Playable matches = playable ? *playable : Playable();

            showCard(*line.mBefore, player, matches.cur_num);
            line.mCountTxt->SetText(Format::text("{0} → <color=good>{1}</color>", matches.cur_num, matches.new_num));
            showCard(*line.mAfter, after ? *after : nullptr, matches.new_num);

            // One sentence names them all; the text with the last name ends it.
            message = message + T(i + 1 < count ? "event_starchallenge_recovery_dialog_nametext"
                                                : "event_starchallenge_recovery_dialog_text",
                                    player->s_name);
        }

        mView->mMessageTxt->SetText(message);
        mView->mConfirmBtn->onClick = bind(this, &Scene::Close);
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_RECOVERY);
    }
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_powerrecovery")

}  // namespace
}  // namespace Recovery::Dialog

namespace Cooperation::Dialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_cooperation_dialog_title"), triumph);
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(PlayerDetailShield[MAX_PLAYER_NUM], mPlayerShields, span(.33f));
    ELEMENT(Label, mExplainTxt, span(1));
    ELEMENT(Button, mOkBtn, text("common_ok"));
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& players = mBuilder->mplayer_list;
        mView->mSign->Set("link", palette::kBoost);
        FillSlots(
            mView->mPlayerShields, players, [](PlayerDetailShield& card, SSvPlayerDetail& player) { showCard(card, &player); });

        bool areEnough = players.size() >= MAX_PLAYER_NUM;  // the text names three
        mView->mExplainTxt->SetActive(areEnough);
        if (areEnough)
            mView->mExplainTxt->SetText(
                T("event_starchallenge_cooperation_dialog_text", players[0]->name, players[1]->name, players[2]->name));

        mView->mOkBtn->onClick = bind(this, &Scene::Close);
        PlayFanfare();
    }
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_cooperationup")

}  // namespace
}  // namespace Cooperation::Dialog

namespace Toneup::Dialog {
namespace {

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("event_starchallenge_toneup_dialog_title"), triumph);
    ELEMENT(Shared::LitSign, mSign);
    ELEMENT(Label, mExplainTxt, text("event_starchallenge_toneup_dialog_text"));
    ELEMENT(Button, mOkBtn, text("common_ok"));
};

class Scene : public Screen<Builder, View> {
    // When a run is resumed here, this opens as a page, but shall look like the usual window.
    void Options(Palvo::Scene::ScreenSettings& settings) override { settings.look = Look::Dialog; }

    void Load() override {
        if (mBuilder->mIsResumed) LoadBackgroundAndMusic(*this);
        AddJob(EventNurtureCellConditionUpExecRequest::Create(), [] {});  // its reply tells nothing
    }

    void Show() override {
        mView->mSign->Set("arrow-up", palette::kGood);
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
        SetBackKeyType(Normal);  // the device's back key closes it, though the header has no button for that
        PlayFanfare();
    }

    void OnBack2PreviousScene() override { ToBoard(); }  // to a new one: the board below is from before this card
};

SCREEN("Prefabs/EventStarChallenge/win_star_challenge_toneup", .top = Header::NoTop, .footer = false, .back = false)

}  // namespace
}  // namespace Toneup::Dialog

}  // namespace Palvo::Scenes::StarChallenge
