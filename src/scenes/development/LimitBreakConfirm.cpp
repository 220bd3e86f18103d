// Asks whether a player shall break his limit, and shows what he gains. In the star challenge it asks nothing: he has broken it
// already, and every way out of the window leads to the result.
#include "model/open/Growth.h"

#include "api/ByMode.h"
#include "api/ColorDef.h"
#include "api/EventNurture.h"
#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Player.h"
#include "model/ext/Lookups.h"
#include "model/features/AthleteDevModel.h"
#include "model/features/Models.h"
#include "model/open/Development.h"
#include "shell/auto/Flow.h"
#include "shell/scene/Screen.h"
#include "widgets/Change.h"
#include "widgets/PlayerPanels.h"

namespace Palvo::Scenes::LimitBreak::Confirm {
namespace {

using namespace HttpRequest;
using Gains = Grow::SSvPlayerLimitBreakInfo;

constexpr int kEvolvingRarity = 4;  // a player with so many stars could evolve, but not after a limit break
constexpr Color kNewLevel = Color::hex(0x66FFFF);

// Each kind of gain has a node of its own around its heading and widget, so ShowGains() hides a
// whole section by switching off that one node.
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mQuestionTxt, text("limitbreak_confirm_question"), heading);
    ELEMENT(Node, mPlayStyleObj);
    ELEMENT(Label, mPlayStyleTxt, text("limitbreak_confirm_playstyle"), in(mPlayStyleObj), heading);
    ELEMENT(PlayerDetailTop::PanelPlayStyle, mPlayStyle, in(mPlayStyleObj));
    ELEMENT(Node, mSkillRankObj);
    ELEMENT(Label, mSkillRankTxt, text("limitbreak_confirm_skillrank"), in(mSkillRankObj), heading);
    ELEMENT(Shared::PlayStyleSkill, mSkillRankPi, in(mSkillRankObj));
    ELEMENT(Node, mCharacteRisticObj);
    ELEMENT(Label, mCharacteRisticTxt, text("limitbreak_confirm_character_ristic"), in(mCharacteRisticObj), heading);
    ELEMENT(TacticIcon, mTacticIcon, in(mCharacteRisticObj), span(.12f));
    ELEMENT(Shared::Change, mAbilityChange, in(mCharacteRisticObj), span(.88f));
    ELEMENT(Node, mParamUpLvObj);
    ELEMENT(Label, mParamUpLvTxt, text("limitbreak_confirm_param_up_lv"), in(mParamUpLvObj), heading);
    ELEMENT(Shared::Change, mParamUpLv, in(mParamUpLvObj));
    ELEMENT(Label, mMessageTxt, note);
    ELEMENT(Button, mBtnConfirmPi, text("dialog_ok"));
    ELEMENT(Button, mBtnCancelPi, text("dialog_cancel"), wayOut);
};

// In the builder, mModel is about the player, and mLimitBreakModel about what he can gain and what that costs.
class Scene : public Screen<Builder, View> {
    // Both cases fill the same view: the challenge brings its own player and gains, the question
    // takes them from mLimitBreakModel. The player is the one before the limit break, since
    // ShowAbility() reads his old ability from him.
    void Show() override {
        auto challenge = AsStarChallenge();
        auto player =
            challenge ? challenge->mLimitBreakInfo->cur_player_detail : mBuilder->mLimitBreakModel->Data->base_player_detail;
        auto gains = challenge ? challenge->mLimitBreakInfo->breakthrough_info : mBuilder->mLimitBreakModel->breakthroughInfo;
        // ShowGains() takes a reference, so an empty Gains stands in when there are none.
        ShowGains(gains ? *gains : Gains(), player);

        String message = T("limitbreak_confirm_message");
        if (player->rarity == kEvolvingRarity) message += T("limitbreak_confirm_star4_ext");
        // The message belongs to the question, so the challenge leaves it blank, whatever the
        // player's rarity.
        mView->mMessageTxt->SetText(challenge ? "" : message);

        mView->mBtnCancelPi->SetActive(!challenge);
        mView->mBtnCancelPi->onClick = bind(this, &Scene::Close);
        // In the challenge the same button just closes the window: sending the request would ask
        // for a second limit break.
        mView->mBtnConfirmPi->onClick = bind(this, challenge ? &Scene::Close : &Scene::OnBtnConfirmClick);
    }

    // The limit break that the star challenge has made; none when the user is asked.
    Ref<BuilderStarChallenge> AsStarChallenge() const { return mBuilder.as<BuilderStarChallenge>(); }

    // An id or starting level of 0 means that there is no such gain, and its section is hidden.
    // The sections are independent, so several can show at once.
    void ShowGains(const Gains& gains, const PlayerRef& player) {
        mView->mPlayStyleObj->SetActive(gains.playstyle_id != 0);
        mView->mPlayStyle->Set(ExtGetPlayStyle(gains.playstyle_id));

        auto skill = GetSkill(gains.skill_id);
        // Depends on the skill being found and not on its id, so an id that GetSkill() does not
        // know hides the section as well.
        mView->mSkillRankObj->SetActive(bool(skill));
        if (skill) mView->mSkillRankPi->SetRely(skill, gains.skill_level, gains.max_skill_level);

        mView->mCharacteRisticObj->SetActive(gains.ability_id != 0);
        if (gains.ability_id != 0) ShowAbility(gains.ability_id, player);

        mView->mParamUpLvObj->SetActive(gains.param_up_lv_from != 0);

        // The star challenge writes "Lv.3/3": each level is shown as the highest one, too.
        auto level = [&](int number) {
            // For level 3, the challenge passes 3 twice to the text, and the question gives a
            // plain "3".
            return AsStarChallenge() ? T("param_up_lv_val", number, number) : Format::text("{0}", number);
        };
        // In the question the level has no maximum beside it, so the title speaks of it instead.
        String title = AsStarChallenge() ? T("param_up_lv_title") : T("param_up_lv_title") + " " + T("param_up_lv_max");
        String raised = ColorExt::color(level(gains.param_up_lv_to), kNewLevel);
        mView->mParamUpLv->Set(title, level(gains.param_up_lv_from), raised);
    }

    // Shows the change from the player's first ability to the new one. An ability that is not
    // found appears as "-", so the line still has both sides.
    void ShowAbility(int abilityId, const PlayerRef& player) {
        auto nameOf = [](auto ability) { return ability ? ability->name : String("-"); };
        mView->mAbilityChange->Set("", nameOf(GetAbilityBase(player->abis.get(0))), nameOf(GetAbilityBaseFromId(abilityId)));
        mView->mTacticIcon->UpdateIcon(player->tact_attr);
        // Captures the id alone, so the details need neither this scene nor the player.
        mView->mTacticIcon->mOnClick = unbound([abilityId] {
            auto window = New<AthleteDevAbilityDetails::Builder>();
            window->mAbilityId = abilityId;
            window->AddScene();
        });
    }

    void OnBtnConfirmClick() {
        // Kept from before the request: the reply goes into the same model, and the result
        // compares the player before and after.
        auto before = mBuilder->mModel->Data->player_detail;
        // Both ways to pay are sent; the builder says which one is used.
        auto request = ByMode<Grow::TeamPlayerBreakthroughRequest>::Create(
            {.uniq_id = before->uniq_id, .use_uniq_id = mBuilder->mUseUniqId, .use_item_id = mBuilder->mUseItemId});
        AddIndependentJob(request,
            [this, before](auto reply) {
                auto& model = *mBuilder->mModel;
                model.SetResponse(reply);
                bool isPlayerUsedUp = mBuilder->mUseUniqId > 0;  // otherwise an item was
                // The player who was used up no longer exists, so the list he was chosen from has
                // to drop him. With mUseUniqId at 0, an item has paid and the list stays as it is.
                if (isPlayerUsedUp) mBuilder->mUpdateDetailListCb(mBuilder->mUseUniqId);

                // Read after SetResponse(), so it is about the player as he is now. It decides
                // which of the caller's two callbacks runs when the result is closed.
                bool canAnotherFollow = model.isLimitBreak;
                auto& closed = canAnotherFollow ? mBuilder->mCloseResultCbNext : mBuilder->mCloseResultCb;
                CloseForResult(before, model.Data->player_detail, model.mUniformSettingGroup, closed);
            },
            {.stays = true});
    }

    // The common end of both cases: the question comes here with the server's reply, the challenge
    // with the players it already has.
    void CloseForResult(
        const PlayerRef& before, const PlayerRef& after, const UniformSettingGroup& kits, const Callback<>& closed) {
        auto result = New<Result::Builder>();
        result->mType = AsStarChallenge() ? Result::Builder::StarChallenge : Result::Builder::Normal;
        result->mBeforeDetail = before;
        result->mAfterDetail = after;
        result->mUniformSetting = kits.GetDefaultOrGk(after->pd_id);
        result->mCloseCb = closed;
        result->AddScene();
        // This window has no answer of its own to give; what follows hangs on `closed`, which the
        // result window now holds.
        CloseWith(kNoResult);
    }

    // Going back from a question is an ordinary return with nothing spent. In the challenge it
    // must still show the result, so it takes the two players from the challenge's info and makes
    // no request.
    void OnBack2PreviousScene() override {
        auto challenge = AsStarChallenge();
        if (!challenge) return Screen::OnBack2PreviousScene();
        auto& info = *challenge->mLimitBreakInfo;
        CloseForResult(info.cur_player_detail, info.new_player_detail, challenge->mUniformGroup, challenge->mCloseResultCb);
    }

    // A question is left to the user: the limit break uses something up.
    Routine CoAutoScheduling() override {
        // Tapping is harmless in the challenge, where the button does no more than close the
        // window.
        if (AsStarChallenge()) co_await AutoScheduling::Tap(mView->mBtnConfirmPi);
    }
};

SCREEN("Prefabs/AthleteDevelopment/win_limitbreak")

}  // namespace
}  // namespace Palvo::Scenes::LimitBreak::Confirm
