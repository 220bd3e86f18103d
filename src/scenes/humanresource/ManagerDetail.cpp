// All about a manager, and about him as an assistant.
#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Staff.h"
#include "chara3d/Sim3DChara.h"
#include "engine/ui/Kit.h"
#include "model/Context.h"
#include "model/ext/Clubs.h"
#include "model/ext/Lookups.h"
#include "model/ext/Players.h"
#include "model/ext/Policy.h"
#include "scenes/humanresource/Managers.h"
#include "scenes/humanresource/Staff.h"
#include "scenes/players/Podium.h"
#include "ui/AbName.h"
#include "widgets/Emblem.h"
#include "widgets/IconPos.h"
#include "widgets/Icons.h"
#include "widgets/Marks.h"
#include "widgets/RadioBtn.h"
#include "widgets/Tag.h"
#include "widgets/TeamInfos.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes::ManagerDetail {
namespace {

using namespace Base::Sim3D;
using namespace HttpRequest;
using PALVO::Server::Define::GameDef;
using Staff::Manager;

// The values are also the positions of the buttons in mRadio2Btn: SetBtns gets the manager's
// caption first (0) and the assistant's second (1). A new tab needs the same place here and in
// that list, as UpdateTab compares the index it gets with these names.
enum TabIndex { MANAGER, ASSISTANT };

// The manager stands on the left; who he is and what he can do is told on the right.
struct BasicInfoSection : Component, OwnLook {
    ELEMENT(Podium, m3dModelViewport);
    ELEMENT(Tag, mRoleTxt);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Marks, mRarityStars);
    ELEMENT(Shared::Emblem, mFlag);
    ELEMENT(Label, mCountryTxt);
    ELEMENT(Label, mTacticTtlTxt, text("manager_detail_good_tactics"));
    // Four fixed places; those beyond the end of tactics_list are hidden.
    ELEMENT(TacticIcon[4], mTacticIcons);
    ELEMENT(Label, mLvLabel, text("manager_detail_coach_lv"));
    ELEMENT(Label, mLvTxt);

    void Dress() override;

    // Fills everything here but the role tag and the model. The tag changes with the tab, so
    // UpdateTab sets it; the model is attached in Show, once it has been loaded.
    void PopulateData(const ClManagerData& manager) {
        constexpr int kUsualStars = 5;
        auto& base = *manager.ManagerBase;
        // Without assistant data the level counts as 0, which is worded as "none" further down.
        int level = manager.AssistantDetail ? manager.AssistantDetail->ac_lv : 0;
        mNameTxt->SetText(base.name);
        // Rarity 5 gives five gold stars that stay still; rarity 6 gives six in the boost colour,
        // and they sparkle.
        mRarityStars->Set("star", {base.rarity, base.rarity > kUsualStars ? palette::kBoostOnDark : palette::kGold});
        mRarityStars->SetSparkle(base.rarity > kUsualStars);
        mFlag->SetFlag(base.country);
        mCountryTxt->SetText(GetCountryName(base.country));
        // With two tactics, places 0 and 1 are shown, and 2 and 3 are hidden. A fifth tactic would
        // have no place and be left out.
        for (int i = 0; i < mTacticIcons.size(); ++i) {
            mTacticIcons[i]->SetActive(i < base.tactics_list.size());
            if (auto tactics = base.tactics_list.get(i)) mTacticIcons[i]->UpdateIcon(tactics);
        }
        // Level 0 gives the wording for "none", level 12 gives "12"; the highest level he can
        // reach follows in both cases.
        String reached = level < 1 ? T("manager_detail_coach_lv_none") : Format::number(int64_t(level));
        mLvTxt->SetText(reached + T("common_lv_max_value", base.ac_max_lv));
    }
};

// A place for one of his pupils, and whether the club has such a player.
struct ChildrenPlayer : Component, OwnLook {
    ELEMENT(Shared::IconPos, mIconPos);
    ELEMENT(PlayStyleIcon, mPlayStyleIcon);
    ELEMENT(Label, mPlayStyleTxt);
    ELEMENT(Tag, mBelongingTxt);

    void Dress() override;

    // The pupil's play style may be missing. Then the icon is hidden and the text blanked, so that
    // the row doesn't keep what it showed before.
    void Set(const ClManagerData::ChildrenPlayerInfo& pupil) {
        auto style = ExtGetPlayStyle(pupil.mPlayerInfo);
        mIconPos->SetPosDetail(pupil.mPosDetail);
        mPlayStyleIcon->SetActive(bool(style));
        constexpr int kAnyLevel = 0;  // it isn't shown
        if (style) mPlayStyleIcon->UpdateContents(style->playstyle_id, kAnyLevel);
        mPlayStyleIcon->SetLevelActive(false);
        mPlayStyleTxt->SetText(style ? style->group_name : String(""));
        mBelongingTxt->SetText(T(pupil.mIsActive ? "manager_detail_belonging" : "manager_detail_belonging_none"));
        // Text colour and plate change together: bright letters on navy for a pupil in the club,
        // black ones without a plate otherwise.
        mBelongingTxt->SetColor(pupil.mIsActive ? Color::hex(0x00D2FF) : ColorDef::TextColor_Black);
        mBelongingTxt->SetPlate(pupil.mIsActive ? palette::kNavy : palette::kNothing);
    }
};

// Both tabs lie on the same page, each under a node of its own. The scene fills them once, and a
// change of tab only switches the two nodes on and off.
struct View : DaskExtensions::ViewBase {
    ELEMENT(BasicInfoSection, mBasicInfo, top);
    ELEMENT(Shared::RadioBtn, mRadio2Btn, top);

    ELEMENT(Node, mTabManager);
    ELEMENT(Label, mComboTtlTxt, text("manager_detail_formation_combo"), in(mTabManager));
    // The shares of icon and name, .16 and .84, add up to one whole line.
    ELEMENT(FormationCombo::FormationComboIcon, mComboIcon, in(mTabManager), span(.16f));
    ELEMENT(Label, mComboNameTxt, in(mTabManager), span(.84f));
    ELEMENT(Label, mAbilityTtlTxt, text("manager_detail_manager_ability"), in(mTabManager));
    ELEMENT(Shared::Ability[6], mAbilities, in(mTabManager), span(.5f));
    ELEMENT(Label, mPolicyTtlTxt, text("common_policy"), in(mTabManager));
    ELEMENT(Shared::Ability[2], mPolicies, in(mTabManager), span(.5f));
    ELEMENT(Label, mEvalTxt, in(mTabManager), span(1));

    ELEMENT(Node, mTabAssistant);
    ELEMENT(Label, mBuffTtlTxt, text("manager_detail_coach_effect"), in(mTabAssistant));
    ELEMENT(Label, mEffectNameTxt, in(mTabAssistant), span(1));
    ELEMENT(Label, mEffectTxt, in(mTabAssistant), note, span(1));
    ELEMENT(Shared::PlayStyleBuff[6], mBuffs, in(mTabAssistant), span(.5f));
    ELEMENT(Label, mChildrenTtlTxt, text("manager_detail_children_player"), in(mTabAssistant));
    ELEMENT(Label, mChildrenInfoTxt, text("manager_detail_children_info"), in(mTabAssistant), note, span(1));
    ELEMENT(ChildrenPlayer[6], mChildren, in(mTabAssistant), span(1));

    // Belongs to neither tab node, so it stays in view whichever tab is open.
    ELEMENT(Button, mSpOfferBtn, text("manager_detail_offer_btn"), filled);
};

// Load fetches the background and the model, Show fills the page, and UpdateTab answers the tab
// buttons. The chosen tab is kept in the builder rather than here, and Show starts from it.
class Scene : public Screen<Builder, View> {
    const Manager& manager() const { return mBuilder->mManagerData; }

    void Load() override {
        // An empty name means the usual office; any other name picks a background of the star
        // challenge.
        if (mBuilder->mBgName.empty()) Staff::LoadOffice(*this);
        else SetSceneBG(AbName::EventStarChallenge::Bg(mBuilder->mBgName));
        // The model comes through this callback, so m3dChara is unset until it has run.
        Add3DManagerJob(manager()->ManagerId, Motion::Idle, bind(this, [this](Sim3DChara& chara) { m3dChara = &chara; }));
    }

    void Show() override {
        mView->mBasicInfo->PopulateData(*manager());
        // If there is no model, the viewport stays empty and the rest of the page is shown all the
        // same.
        if (m3dChara) {
            mView->mBasicInfo->m3dModelViewport->Attach(*m3dChara);
            TweenAlphaModel::Of(m3dChara->node()).PlayFromStart();
        }
        ShowManagerTab();
        // ShowAssistantTab reads AssistantDetail unchecked, so it is called only when there is
        // one. Otherwise the builder may still ask for the assistant's tab, and is set back to the
        // manager's before the index is used for the buttons and for UpdateTab.
        if (manager()->AssistantDetail) ShowAssistantTab();
        else mBuilder->mSelectedTabIdx = MANAGER;

        auto& tabs = *mView->mRadio2Btn;
        tabs.SetBtns({T("common_manager"), T("common_assistant")}, bind(this, &Scene::UpdateTab), mBuilder->mSelectedTabIdx);
        // Assistants may still be locked for the user's own club, but not for an opponent's.
        if (!mBuilder->mIsEnemy) tabs.SetLock(ASSISTANT, Context::GetLockMes(GameDef::MENU_LOCK_TYPE_HEADCOACH_ASSISTANT));
        // Separate from the lock above, which is skipped for opponents: a manager without
        // assistant data has nothing to show on this tab, whoever owns him.
        if (!manager()->AssistantDetail) tabs.SetEnable(ASSISTANT, false);
        // The first display takes the same way as a tap, so that tab nodes, role tag and stored
        // index agree with the button.
        UpdateTab(mBuilder->mSelectedTabIdx);

        mView->mSpOfferBtn->SetActive(mBuilder->mIsSpOffer);
        mView->mSpOfferBtn->onClick = bind(this, [this] { mView->StartRoutine(Staff::OfferNationalTeam(*this, manager())); });
    }

    // Expects a TabIndex. Loads and fills nothing, so it can run as often as the user taps.
    void UpdateTab(int tab) {
        mBuilder->mSelectedTabIdx = tab;
        mView->mTabManager->SetActive(tab == MANAGER);
        mView->mTabAssistant->SetActive(tab == ASSISTANT);
        mView->mBasicInfo->mRoleTxt->SetText(T(tab == MANAGER ? "common_manager" : "common_assistant"));
        mView->mBasicInfo->mRoleTxt->SetPlate(tab == MANAGER ? palette::kAccent : palette::kGood);
    }

    void ShowManagerTab() {
        int id = manager()->ManagerId;
        // He may have no combo; the name is then blanked.
        auto& combo = manager()->FComboBase;
        mView->mComboIcon->UpdateContents(combo, id);
        mView->mComboNameTxt->SetText(combo ? combo->name : String(""));
        mView->mEvalTxt->SetText(manager()->ManagerBase->comment);

        // Turns the ids into master entries, then drops the ones not found and the policies, which
        // have their own section below. Of three ids, one unknown and one a policy, a single slot
        // is filled.
        auto abilities = manager()->ManagerBase->ability_list.map(GetManagerAbilityBaseFromId);
        FillSlots(mView->mAbilities, abilities.where([](auto& ability) { return ability && !IsPolicy(ability); }),
            unbound([id](Shared::Ability& slot, HttpRequest::Common::SSvHeadcoachAbilityBase& ability) {
                slot.SetManager(&ability, id);
            }));

        // The policy of this manager, if he has one. It has two abilities, which it gives to players who suit it.
        auto policy = ExtIsPolicyAbility(manager());
        mView->mPolicyTtlTxt->SetActive(bool(policy));
        // Without a policy the slots get an empty list and the heading is hidden. With one, val_1
        // goes to the first slot and val_2 to the second, each beside the policy that grants it.
        FillSlots(mView->mPolicies, policy ? Array<int>{policy->val_1, policy->val_2} : Array<int>(0),
            unbound([policy](Shared::Ability& slot, int& granted) { slot.SetManagerPolicyAbi(policy, granted); }));
    }

    // Needs AssistantDetail to be set; Show checks this before the call.
    void ShowAssistantTab() {
        mView->mEffectNameTxt->SetText(manager()->ManagerBase->ac_eff_name);
        mView->mEffectTxt->SetText(manager()->AssistantDetail->ac_eff_info);
        constexpr bool kShowsRank = true;
        // The negated constant passes false, so the buffs appear without their rank.
        FillSlots(mView->mBuffs, manager()->AssistantBuffList, [](auto& slot, auto& buff) { slot.Set(buff, !kShowsRank); });
        FillSlots(mView->mChildren, manager()->ChildrenInfoList, [](auto& slot, auto& pupil) { slot.Set(pupil); });
    }

    // Set by the job in Load; Show tests it before use.
    Handle<Sim3DChara> m3dChara;
};

// ---- Looks

void BasicInfoSection::Dress() {
    using namespace engine::kit;
    row(plate(node()), {.left = 10, .right = 16, .y = 10}, 16);
    put(node(), m3dModelViewport);
    sized(m3dModelViewport, 300, 430);

    // The column of words takes the width that the model leaves.
    Node& words = column(box(node()), {}, 10, kLeft);
    room(words, {.width = 360, .growX = 1});
    put(row(box(words), {}, 10, kLeft), mRoleTxt);
    say(mRoleTxt, 22);
    put(words, mNameTxt);
    say(mNameTxt, 40, kWhite, kLeft);
    put(row(box(words), {}, 10, kLeft), mRarityStars);
    put(row(box(words), {}, 10, kLeft), mFlag, mCountryTxt);
    sized(mFlag, 56, 38);
    say(mCountryTxt, 26, kWhite, kLeft, kRegular);

    put(words, mTacticTtlTxt);
    Node& icons = row(box(words), {}, 8, kLeft);
    for (auto& icon : mTacticIcons) {
        put(icons, icon);
        sized(icon, 80, 80);
    }
    put(row(box(words), {}, 12, kLeft), mLvLabel, mLvTxt);
    // The two captions share one look, so a change here reaches both.
    for (auto* caption : {&mTacticTtlTxt, &mLvLabel}) say(*caption, 22, kSoft, kLeft, kRegular);
    say(mLvTxt, 32, kGold, kLeft);
}

void ChildrenPlayer::Dress() {
    using namespace engine::kit;
    row(plate(node(), kPanel, 10), {.left = 12, .right = 16, .y = 6}, 12);
    put(node(), mIconPos, mPlayStyleIcon, mPlayStyleTxt, mBelongingTxt);
    sized(mIconPos, 76, 38);
    sized(mPlayStyleIcon, 58, 58);
    say(mPlayStyleTxt, 26, kInk, kLeft);
    // The style's name takes up the spare width, which pushes the tag about belonging to the right
    // edge of the row.
    room(*mPlayStyleTxt.node(), {.width = 260, .growX = 1});
    say(mBelongingTxt, 24, kInk, kRight);
}

SCREEN("Prefabs/HumanResources/manager_details_v320", .top = Header::NoTop, .footer = false, .menu = false)

}  // namespace
}  // namespace Palvo::Scenes::ManagerDetail
