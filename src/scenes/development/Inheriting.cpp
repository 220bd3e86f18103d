/*
 * Carries what the pages of skill inheritance share, from asking for the candidates to the request
 * that passes the skill on. The functions work on one Inheritance, held by reference on each page:
 * its mResponse feeds lists, names and the heir's panel, so it must be filled before they are
 * used. Callbacks given to other windows set mIsDirty, and the next LoadCandidates() then asks the
 * server again. AthleteList turns the response into sorted cards and hands the chosen player to
 * its page. Inherit() leads from the dialog through the request to the result, and a refusal also
 * marks the list as dirty.
 */
#include "scenes/development/Inheriting.h"

#include "api/ByMode.h"
#include "api/Grow.h"
#include "engine/ui/Kit.h"
#include "framework/scene/Manager.h"
#include "model/Context2.h"
#include "model/features/AthleteDevModel.h"
#include "model/open/Sort.h"
#include "model/open/Training.h"
#include "model/sort/GetSortList.h"
#include "scenes/development/Background.h"
#include "shell/scene/Screen.h"
#include "ui/Afterimage.h"
#include "ui/Buttons.h"
#include "widgets/Icons.h"
#include "widgets/PlayerSelectListBase.h"
#include "widgets/PositionsDiagram.h"
#include "widgets/SkillPanel.h"

namespace Palvo::Scenes::AthleteDevSkillInheritance {

using namespace HttpRequest::Grow;
using SkillConfirmDialog::ClickState;

// Read from the model at each call and not stored, so showResult() gets the heir as the model has
// him after the reply.
static const PlayerRef& heirOf(const Inheritance& inheritance) { return inheritance.mModel->Data->player_detail; }

// What is to be called when a candidate has changed, so that the list is asked for again.
static Callback<> dirtySetter(const Ref<Inheritance>& inheritance) {
    // The lambda holds its own Ref, so a page opened later can still set the flag. Nothing is
    // requested at that moment.
    return unbound([inheritance] { inheritance->mIsDirty = true; });
}

// Asks about one slot of the heir and one list. To change lists, write mListType first, and
// afterwards take it from the reply's available_type, which says which list has really come.
Ref<TeamPlayerSkillInheritanceListRequest> ListRequest(const Inheritance& inheritance) {
    constexpr int kForInheritance = 1;
    return ByMode<TeamPlayerSkillInheritanceListRequest>::Create({.dst_uid = heirOf(inheritance)->uniq_id,
        .dst_idx = inheritance.mSlotIdx,
        .filter = kForInheritance,
        .src_available_type = inheritance.mListType});
}

void LoadCandidates(Palvo::Scene::Base& scene, const Ref<Inheritance>& inheritance) {
    SetDevelopmentBg(scene);
    // Coming back to a page keeps the known response, and with it the list the user has chosen.
    if (inheritance->mResponse && !inheritance->mIsDirty) return;
    scene.AddJob(ListRequest(*inheritance), [inheritance](auto reply) {
        inheritance->mResponse = reply;
        inheritance->mListType = reply->available_type;
        // Cleared only once the reply is here: if the request fails, the next call asks again.
        inheritance->mIsDirty = false;
    });
}

// Needs a response. The PlayerRef is copied out of the list, so the caller does not hold a pointer
// into it.
PlayerRef CandidateOf(const Inheritance& inheritance, int64_t uniqId) {
    auto* found = inheritance.mResponse->src_player_detail_list.find([&](auto& player) { return player->uniq_id == uniqId; });
    return found ? *found : nullptr;
}

SortFilter::Mode PlayerFilterMode(const Inheritance& inheritance) {
    using enum SortFilter::Mode;
    // By the number of the list: 0 and 1 stand for the squad, 2 to 4 for the storages.
    constexpr SortFilter::Mode kModes[] = {
        SkillInheritance, SkillInheritance, SkillInheritanceStorage1, SkillInheritanceStorage2, SkillInheritanceStorage3};
    // The cast makes a negative number huge, so one comparison catches both ends: 3 gives
    // SkillInheritanceStorage2, while -1 and 5 fall back to entry 0, the squad.
    return kModes[size_t(inheritance.mListType) < std::size(kModes) ? inheritance.mListType : 0];
}

String ListName(const Inheritance& inheritance) {
    bool isStorage = PlayerList::IsStorage(inheritance.mListType);
    return (isStorage ? String("[cus icon=storage] ") : String("")) + inheritance.mResponse->storage_name;
}

// For the squad the title stays as it is. For a storage named "B", the title "Skills" becomes the
// icon followed by "B Skills".
String WithStorageName(const Inheritance& inheritance, const String& title) {
    return PlayerList::IsStorage(inheritance.mListType) ? ListName(inheritance) + " " + title : title;
}

void ShowDestination(SkillPanel& panel, const Inheritance& inheritance, PlayerDetailShield::DisplayMode mode) {
    constexpr int kFormationOfHisSquad = 0;
    // This heir comes from the list's reply and not from the model as in heirOf(), so a response
    // must be there first.
    panel.SetPlayer(inheritance.mResponse->dst_player_detail, kFormationOfHisSquad, mode);
    panel.shield().SetTouchable(false);
}

Callback<> SkillCheck(const Inheritance& inheritance) {
    // Made once, when the button is set up: each tap opens this same builder, with the heir it was
    // given here.
    auto window = New<AthleteDevSkillPossession::Builder>();
    window->mDetail = heirOf(inheritance);
    return unbound([window] { window->AddScene(); });
}

static void showResult(Palvo::Scene::Base& scene, const Inheritance& inheritance, int skillId) {
    auto result = New<AthleteDevResult::InheritanceBuilder>();
    result->mDetail = heirOf(inheritance);
    result->mSkillId = skillId;
    result->mUniformSetting = inheritance.mModel->mUniformSettingGroup.GetDefaultOrGk(result->mDetail->pd_id);
    // This is a single step back from `scene`. With the search page taken off the stack below,
    // that step lands one page further back.
    result->mCloseCb = bind(&scene, &Palvo::Scene::Base::Back2PreviousScene);

    // The way back passes over the page where the search for a skill began.
    if (scene.BuilderFromPreviousScene<AthleteDevSkillInheritance_v20::Builder>()) RORUR::Scene::Manager::Pop();
    result->AddScene();
}

static void requestExec(Palvo::Scene::Base& scene, const Ref<Inheritance>& inheritance, const PlayerRef& source, int skillId,
    const Callback<>& refused) {
    auto request = ByMode<TeamPlayerSkillInheritanceExecRequest>::Create({.src_uid = source->uniq_id,
        .dst_uid = heirOf(*inheritance)->uniq_id,
        .dst_idx = inheritance->mSlotIdx,
        .skill_id = skillId,
        .src_available_type = inheritance->mListType});

    scene.AddIndependentJob(request,
        [&scene, inheritance, source, skillId](auto reply) {
            // The model must have the reply first: the callback is given the model, and
            // showResult() reads the heir from it.
            inheritance->mModel->SetResponse(reply);
            inheritance->mPlayerDetailUpCb(*inheritance->mModel, source);  // tells the hub who has left the club

            // Filters that fitted only the player who has left would show an empty list next time.
            auto others = inheritance->mResponse->src_player_detail_list.where([&](auto& other) { return other != source; });
            // Concerns just the filters of the list he came from; with mListType 2, those of
            // SkillInheritanceStorage1.
            ForgetFiltersNobodyFits(others, PlayerFilterMode(*inheritance));
            showResult(scene, *inheritance, skillId);
        },
        {.onLogicError = [inheritance, refused](int) {
            // A refusal suggests that the candidates are out of date. The flag is set before
            // refused(), so a caller that reloads there finds it already.
            inheritance->mIsDirty = true;
            refused();
        }});
}

void Inherit(Palvo::Scene::Base& scene, const Ref<Inheritance>& inheritance, const PlayerRef& source, int skillId,
    const Callback<>& cancelled, const Callback<>& refused) {
    auto window = New<SkillConfirmDialog::Builder>();
    window->mPlayerDetail = source;
    window->mSkillID = skillId;
    window->mModel = inheritance->mModel;
    window->mSetDirty4SkillInheritance = dirtySetter(inheritance);
    // `[=]` would copy the scene itself, as it is a reference here; hence the pointer. Answers
    // other than the two below do nothing.
    window->mDialogClose = bind(&scene, [=, scene = &scene](ClickState answer) {
        if (answer == ClickState::Cancel) cancelled();
        if (answer == ClickState::Inheritance) requestExec(*scene, inheritance, source, skillId, refused);
    });
    window->AddScene();
}

// ---- The candidates

AthleteList::AthleteList(ListView* list, Shared::ContextMenu* menu, const Parts& parts, const Ref<Inheritance>& inheritance,
    const Ref<PlayersPlace>& place)
    : PlayerGrid(list, menu), mParts(parts), mInheritance(inheritance), mPlace(place) {}

// Called again for each list that is shown. The response is taken anew from mInheritance, because
// a page replaces it when the user changes to another storage.
void AthleteList::Setup(const PlayerDetails& candidates) {
    mCandidates = candidates;
    mResponse = mInheritance->mResponse;

    // These members belong to the grid. They describe the players of one reply, so they must
    // change together with the candidates.
    mOrganizedUids = mResponse->organized_list;
    mRentalUids = mResponse->rental_list;
    mIntlcUids = mResponse->player_uid_list_in_national;
    mTrovexUids = mResponse->player_uid_list_in_trovex;
    mTrovexLabel = mResponse->trovex_player_icon_label;

    mOnDetail = bind(this, &AthleteList::OnClickedDetail);
    // mDecisionClick is read when the entry is tapped, after the warning about line-ups. The
    // player is captured by value, so the entry keeps him whatever happens to the list.
    mMenuOf = [this](const PlayerRef& player) {
        return Menu{
            {T("skill_inheritance_confirm_decision"),
                bind(this, [this, player] { WarnOfPreset(player, bind(this, [this, player] { mDecisionClick(player); })); }),
                CanDecide(player)},
            {T("skill_inheritance_select_bottom"), bind(this, [this, player] { OnClickedDetail(player); })}};
    };

    mParts.sortBtn->SetOnClick(bind(this, &AthleteList::OnClickedSort));
    ShowSorted();
    Keep(mPlace);
}

void AthleteList::ShowSorted() {
    auto mode = PlayerFilterMode(*mInheritance);
    // mPlace holds the mode that counts. It is read before the heir and the cards are filled, so
    // that both show the same thing.
    mDispMode = PlayerDetailShield::DisplayMode(mPlace->mDispMode);
    ShowDestination(*mParts.destination, *mInheritance, mDispMode);
    Show(GetSortList(mCandidates, mode, {mOrganizedUids}));
    mParts.sortBtn->SetIsOnWithoutNotify(WasSetFilter(mode));
    // Shown() is read after Show(), so the title counts the players who passed the filters,
    // against the maximum from the reply.
    mParts.title->SetText(
        WithStorageName(*mInheritance, T("skill_inheritance_skill_list_player_text", Shown().size(), mResponse->player_max)));
}

bool AthleteList::CanDecide(const PlayerRef& player) const {
    bool isNeeded = !SpStatusCheck(player);  // in a line-up, or abroad
    bool isLocked = player->f_lock == 1;
    // Compared by uniq_id, since the list and the model may hold different objects for the same
    // player.
    bool isHeir = player->uniq_id == heirOf(*mInheritance)->uniq_id;
    return !isNeeded && !isLocked && !isHeir;
}

// `goOn` may run before this returns, later from the dialog, or not at all if the user declines;
// callers must not count on it having run.
void AthleteList::WarnOfPreset(const PlayerRef& player, const Callback<>& goOn) const {
    if (!mResponse->preset_player_uid_list.contains(player->uniq_id)) return goOn();
    Palvo::Scene::Base::QuickDialog2Btn(T("preset_setting_skill_confirm_msg"), goOn);
}

void AthleteList::InfoChangeClick(const Array<PlayerDetailShield::DisplayMode>& modes) {
    DaskExtensions::DissolveScreen();
    // Club is added to a copy, so the caller's array stays as it was.
    auto cycle = modes.copy();
    if (Context2::IsEnableClubTeam()) cycle.add(PlayerDetailShield::Club);
    // Wraps around: the search page gives seven modes, Club makes eight, and from index 7 the next
    // is 8 % 8 = 0, the first again. The size is the divisor, so `modes` should not be empty.
    int next = (cycle.indexOf(mDispMode) + 1) % cycle.size();
    mDispMode = cycle[next];
    // ShowSorted() takes the mode from mPlace; without this line, the next sorting would bring the
    // old one back.
    mPlace->mDispMode = mDispMode;
    ShowDestination(*mParts.destination, *mInheritance, mDispMode);
    Deselect();
    Refresh();
}

void AthleteList::OnClickedSort() {
    auto window = New<SortWindow::Builder>();
    window->mList = PlayerFilterMode(*mInheritance);
    window->mPlayerList = mResponse->src_player_detail_list;  // all candidates: the filters also hold on the other pages
    window->mCloseCb = bind(this, [this](const SortWindow::CloseBuilder& chosen) {
        // Has to come before ShowSorted(), which reads this mode for the cards.
        if (mCardsShowSortTerm) mPlace->mDispMode = Shared::SortTermToViewMode(chosen.mSortTerm, mPlace->mDispMode);
        ShowSorted();
    });
    window->AddScene();
}

// The selection is kept before the scene changes, so that the user finds it on his return. The hub
// gets a dirty setter because the candidate can be changed there.
void AthleteList::OnClickedDetail(const PlayerRef& player) {
    KeepSelectedForReturn();
    auto hub = New<AthleteDevelopmentTop2pt2::Builder>();
    hub->mPlayerDetail = player;
    hub->mUniformSettingGroup = mInheritance->mModel->mUniformSettingGroup;
    hub->mSetDirty4SkillInheritance = dirtySetter(mInheritance);
    hub->ChangeScene();
}

// ---- Looks

void HeirPanel::Dress() {
    using namespace engine::kit;
    row(plate(node(), kRaised), {.x = 14, .y = 12}, 14, kLeft);
    put(node(), mShield, mPosDiagram, mPlayStyleIcon, mSkillName, mEmptyPlace);
    room(node(), {.width = 1, .growX = 1, .growY = 0});
    sized(mShield, 144, 192);
    sized(mPosDiagram, 150, 180);
    sized(mPlayStyleIcon, 72, 72);
    say(mSkillName, 28, kWhite, kLeft);
    // The name starts at a width of 1 and grows into what the shield, diagram and icon, 144 + 150
    // + 72 wide, leave free.
    room(*mSkillName.node(), {.width = 1, .height = 44, .growX = 1});
}

}  // namespace Palvo::Scenes::AthleteDevSkillInheritance
