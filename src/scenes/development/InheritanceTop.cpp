// Looks for a skill to inherit: among all skills, or among the players who have them.
#include "scenes/development/Inheriting.h"

#include "api/ByMode.h"
#include "api/Grow.h"
#include "api/MasterPlayer.h"
#include "api/Team.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Kit.h"
#include "model/ext/Growth.h"
#include "model/ext/Lookups.h"
#include "model/open/Sort.h"
#include "model/sort/GetSortList.h"
#include "shell/Tracking.h"
#include "shell/scene/Screen.h"
#include "ui/Buttons.h"
#include "ui/EventListener.h"
#include "widgets/RadioBtn.h"
#include "widgets/SkillPanel.h"
#include "widgets/Traits.h"

namespace Palvo::Scenes::AthleteDevSkillInheritance_v20 {
namespace {

using namespace HttpRequest;
using AthleteDevSkillInheritance::AthleteList;
using Analytics = Palvo::Base::FirebaseAnalytics::Manager;
using Card = PlayerDetailShield;
using Skill = Grow::SSvPlayerSkillFilterWork;

constexpr auto kNobody = nullptr;
constexpr int kNoSlot = -1;  // in place of a skill's slot, while only its player has been chosen

// The skills of the chosen player, or what to do while nobody is chosen. Its height never changes: the cards below would move,
// and a menu closes when its card moves.
struct QuickSkills : Component, OwnLook {
    ELEMENT(Label, mHeadingTxt);
    ELEMENT(Shared::PlayStyleSkill[2], mSkills);
    void Dress() override;
};

// The menu of a player's card. It stays open when a finger comes down on one of his quick skills: closing it would deselect the
// player, and the skill would disappear before the tap is over.
struct SourceMenu : Shared::ContextMenu {
    bool closesAt(Vec2 point) const override {
        auto below = Canvas::hits(point);
        return below.empty() || !below[0]->GetComponentInParent<Shared::PlayStyleSkill>();
    }
};

// The ways to the heir's own skills and to other lists of candidates, with the name of the list that is shown.
struct Ways : Component, OwnLook {
    ELEMENT(Button, mSkillCheckBtn, text("skill_inheritance_skill_check_text"));
    ELEMENT(Node, mStorageObj);
    ELEMENT(Label, mStorageTitleTxt, text("player_list_storage_title"));
    ELEMENT(Label, mStorageNameTxt);
    ELEMENT(Button, mBtnStorage, text("player_list_storage_btn"));
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("skill_inheritance_inherited_player"));
    ELEMENT(AthleteDevSkillInheritance::HeirPanel, mDestination, top);
    ELEMENT(Shared::RadioBtn, mTabs, top);
    ELEMENT(QuickSkills, mQuickSkills, top);
    ELEMENT(Node, mSkillHeading, top);
    ELEMENT(Label, mSkillCountTxt, in(mSkillHeading), heading, span(.4f));
    ELEMENT(Label, mSkillHintTxt, text("skill_inheritance_title_text"), in(mSkillHeading), note, span(.6f));
    ELEMENT(Node, mPlayerHeading, top);
    ELEMENT(Label, mPlayerCountTxt, in(mPlayerHeading), span(1));
    ELEMENT(List<Shared::PlayStyleSkill>, mSkillList, text("skill_inheritance_no_skill_warning"), icon("magic"));
    ELEMENT(List<Card>, mAthleteList, text("skill_inheritance_no_player_warning"), columns(4), icon("user"));
    ELEMENT(SourceMenu, mContextMenu);
    ELEMENT(Ways, mWays, bottom);
    ELEMENT(ToggleNoReactIsOn, mSkillSortBtn, text("player_list_sort_btn"), heading);
    ELEMENT(ToggleNoReactIsOn, mSortBtn, text("player_list_sort_btn"), heading);
    ELEMENT(Button, mSwitchBtn, text("player_list_switch_btn"), heading);
};

class Scene : public Screen<Builder, View> {
    Inheritance& inheritance() const { return *mBuilder->mInheritance; }

    void Load() override { AthleteDevSkillInheritance::LoadCandidates(*this, mBuilder->mInheritance); }

    void Show() override {
        if (!mBuilder->mPlace) {
            mBuilder->mPlace = New<PlayersPlace>();
            mBuilder->mPlace->mDispMode = Card::Skill;
        }

        mList = New<AthleteList>(mView->mAthleteList, mView->mContextMenu,
            AthleteList::Parts{mView->mPlayerCountTxt.get(), mView->mSortBtn.get(), mView->mDestination.get()},
            mBuilder->mInheritance, mBuilder->mPlace);
        mList->mCardsShowSortTerm = true;
        mList->mDecisionClick = bind(this, [this](const PlayerRef& source) { ChangeSceneSkillSelection(source, kNoSlot); });
        mList->mOnSelect = bind(this, &Scene::ShowQuickSkills);

        mView->mWays->mSkillCheckBtn->onClick = AthleteDevSkillInheritance::SkillCheck(inheritance());
        mView->mWays->mStorageObj->SetActive(GameMode::isMainCareer());
        mView->mWays->mBtnStorage->onClick = bind(this, &Scene::OnClickStorage);
        mView->mSkillSortBtn->SetOnClick(bind(this, &Scene::SortSkills));
        mView->mSwitchBtn->onClick = bind(this, [this] {
            mList->InfoChangeClick({Card::Skill, Card::MixMode, Card::LimitBreak, Card::ConditionGradeRank, Card::PlayStyle,
                Card::Tactics, Card::NationalFlag});
        });

        int tab = mBuilder->mTabIndex == PLAYER ? PLAYER : SKILL;  // NON also stands for SKILL
        mView->mTabs->SetBtns(
            {T("skill_inheritance_tab_skill_text"), T("skill_inheritance_tab_player_text")}, bind(this, &Scene::SetTab), tab);
        SetTab(tab);
        ShowLists();
        mView->mSkillList->Keep(mBuilder->mSkillPlace);
        Analytics::AnalyticsSkill();
    }

    void SetTab(int tab) {
        mBuilder->mTabIndex = TabIndex(tab);
        mView->mSkillSortBtn->SetActive(tab == SKILL);
        for (Node* part : {mView->mSortBtn.node(), mView->mSwitchBtn.node()}) part->SetActive(tab == PLAYER);

        for (Node* part : {mView->mSkillHeading.node(), mView->mSkillList.node()}) part->SetActive(tab == SKILL);
        for (Node* part : {mView->mQuickSkills.node(), mView->mPlayerHeading.node(), mView->mAthleteList.node()})
            part->SetActive(tab == PLAYER);

        mList->Deselect();
        if (tab == PLAYER) Analytics::AnalyticsSkillTabPlayer();
    }

    void ShowLists() {
        ShowQuickSkills(kNobody);
        mView->mWays->mStorageNameTxt->SetText(AthleteDevSkillInheritance::ListName(inheritance()));
        mList->Setup(inheritance().mResponse->src_player_detail_list);
        UpdateSkillList();
    }

    // ---- By skill

    // The squad's list is number 0 or 1, the storages are 2 to 4.
    SortFilterSkill::Mode SkillFilterMode() const { return SortFilterSkill::Mode(std::clamp(inheritance().mListType - 1, 0, 3)); }

    void UpdateSkillList() {
        auto skills =
            inheritance().mResponse->inheritance_skill_list.where([](auto& skill) { return bool(ExtGetSkillBase(skill)); });
        mView->mSkillList.Show(GetSortList(skills, SkillFilterMode()), bind(this, &Scene::FillSkill));
        mView->mSkillSortBtn->SetIsOnWithoutNotify(WasSetFilter(SkillFilterMode()));
        mView->mSkillCountTxt->SetText(
            AthleteDevSkillInheritance::WithStorageName(inheritance(), T("skill_inheritance_skill_list_text")));
    }

    void FillSkill(Shared::PlayStyleSkill& row, Skill& skill) {
        row.SetSkill(skill.skill_id);
        auto& finger = EventListener::Get(row.node());
        finger.mOnLongPress = finger.mOnClick;  // so far, a tap opens the skill's detail
        row.SetOnClick(bind(this, [this, id = skill.skill_id] {
            auto page = New<AthleteDevSkillInheritance::Builder>();
            page->mInheritance = mBuilder->mInheritance;
            page->mSkillId = id;
            page->ChangeScene();
        }));
    }

    void SortSkills() {
        auto window = New<SortWindow::Builder>();
        window->mList = SkillFilterMode();
        window->inheritance_skill_list = inheritance().mResponse->inheritance_skill_list;
        window->mCloseCb = bind(this, &Scene::UpdateSkillList);
        window->AddScene();
    }

    // ---- By player

    // Shows the skills of the chosen player. Without a player, the user is asked to choose one.
    void ShowQuickSkills(const PlayerRef& source) {
        auto& quick = *mView->mQuickSkills;
        quick.mHeadingTxt->SetText(T("skill_inheritance_player_title_text"));
        quick.mHeadingTxt->SetActive(!source);
        FillSlots(quick.mSkills, source ? source->ps_skls : nullptr,
            bind(this,
                [this, source](Shared::PlayStyleSkill& row, SSvPlaystyleSkill& slot) { FillQuickSkill(row, &slot, source); }));
    }

    // A tap on the skill chooses it together with the player who has it.
    void FillQuickSkill(Shared::PlayStyleSkill& row, const Ref<SSvPlaystyleSkill>& slot, const PlayerRef& source) {
        bool isOpen = mList->CanDecide(source) && !IsLocked(slot);
        row.Set(slot);
        row.SetLocked(!isOpen);
        row.SetOnClick({});  // Set() has made a tap open the skill's detail
        if (!isOpen) return;

        Callback<> choose = bind(this, [this, source, id = slot->slot_idx] { ChangeSceneSkillSelection(source, id); });
        row.SetOnClick(bind(this, [this, source, choose] {
            mList->CloseMenu();
            mList->WarnOfPreset(source, choose);
        }));
    }

    void ChangeSceneSkillSelection(const PlayerRef& source, int slotId) {
        mList->Remember(source);
        auto page = New<AthleteDevSkillInheritanceSelection::Builder>();
        page->mInheritance = mBuilder->mInheritance;
        page->mInheritorDetail = source;  // he passes the skill on, whatever the name says
        page->mSelectedSlotId = slotId;
        page->ChangeScene();
    }

    // ---- Storages

    Routine OnClickStorage() {
        auto reply = co_await Job(Team::TeamPlayerStorageListRequest::Create());
        auto window = New<PlayerList::StorageSelect::Builder>();
        window->mList = reply->list;
        window->mCurrentType = inheritance().mListType;
        window->mOnClickCell = bind(this, [this](const PlayerList::Storage& storage) { ShowStorage(storage->available_type); });
        window->mOnEditStorageName = bind(this, [this](const PlayerList::Storage& storage) {
            if (storage->available_type != inheritance().mListType) return;
            inheritance().mResponse->storage_name = storage->name;
            ShowLists();
        });
        window->AddScene();
    }

    Routine ShowStorage(int listType) {
        inheritance().mListType = listType;  // for the request; the reply tells which list has come
        auto reply = co_await Job(AthleteDevSkillInheritance::ListRequest(inheritance()));
        inheritance().mResponse = reply;
        inheritance().mListType = reply->available_type;
        mBuilder->mPlace->mDispMode = Card::Skill;
        mBuilder->mPlace->position = 0;
        ShowLists();
    }

    Ref<AthleteList> mList;
};

// ---- Looks

void QuickSkills::Dress() {
    using namespace engine::kit;
    room(plate(node()), {.height = 124, .growX = 1, .growY = 0});
    say(mHeadingTxt, 26, kWhite, kCenter, kRegular);
    pin(*mHeadingTxt.node(), {.5f, .5f}, {660, 60});
    pin(*mSkills[0].node(), {.255f, .5f}, {340, 108});
    pin(*mSkills[1].node(), {.745f, .5f}, {340, 108});
}

void Ways::Dress() {
    using namespace engine::kit;
    constexpr float kWordsWidth = 150, kButtonWidth = 250;
    row(node(), {}, kGap);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
    put(node(), mSkillCheckBtn, mStorageObj);
    room(*mSkillCheckBtn.node(), {.width = 1, .height = kControl, .growX = 1, .growY = 0});

    row(*mStorageObj, {}, kGap);
    Node& words = column(plate(box(*mStorageObj)), {.x = 10, .y = 10}, 0, kCenter);
    put(words, mStorageTitleTxt, mStorageNameTxt);
    say(mStorageTitleTxt, 20, kSoft, kCenter, kRegular);
    say(mStorageNameTxt, 26);
    sized(mStorageTitleTxt, kWordsWidth, 28);
    sized(mStorageNameTxt, kWordsWidth, 36);

    put(*mStorageObj, mBtnStorage);
    sized(mBtnStorage, kButtonWidth, kControl);
}

SCREEN("Prefabs/AthleteDevelopment/skill_inheritance_top", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::AthleteDevSkillInheritance_v20
