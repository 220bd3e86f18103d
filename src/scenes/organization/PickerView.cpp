/*
 * Fills a tabbed list from which the user picks a player, and leads from there to a player's own
 * screen. Show must come first: it keeps the contents, gathers the players of the working deck and
 * the reserve, and sets up the tabs. From then on showTab filters that one collection through
 * belongs and rebuilds the list, so changing tabs fetches nothing. The place in the contents
 * carries the position in the list to the player's screen and back. Leave reports to the server
 * that new players have been seen.
 */
#include "scenes/organization/PickerView.h"

#include "api/ByMode.h"
#include "api/Deck.h"
#include "api/EventNurture.h"
#include "api/GameDef.h"
#include "api/Player.h"
#include "api/Views.h"
#include "model/ApplyReply.h"
#include "model/ClManagerData.h"
#include "model/ext/Assistant.h"
#include "model/ext/Cards.h"
#include "model/open/Details.h"
#include "model/open/Development.h"
#include "model/squad/DisplayModes.h"
#include "model/squad/OrganizationTempDeckData.h"
#include "model/squad/TempDeck.h"
#include "shell/scene/Base.h"
#include "ui/AbName.h"
#include "ui/BadgeObj.h"

namespace Palvo::Scenes::Organization {

using namespace HttpRequest;
using PALVO::Server::Define::GameDef;

// A false flag only disables its tab in Show. The label keeps its index, which matters because
// tabs are looked up by number.
PickerView::Tabs PickerView::OrdinaryTabs(bool starters, bool bench, bool reserve) {
    return {{{"organization_player_list_starting", Stamen, starters}, {"organization_player_list_bench", Bench, bench},
        {"organization_player_list_nonregist", Reserve, reserve}}};
}

void PickerView::Show(const Contents& contents) {
    mContents = contents;
    auto model = contents.model;
    int deck = model->WorkingDeck()->ssvDeck->deck_idx;
    mAll = OrganizationTempDeckData::Instance()->GetAllPlayerDetailWithReserve(deck);

    mKits = model->mUniformSettingGroup;
    if (contents.marksNew) mNewUidRead = model->m_newUid_read_dict;
    // The player is captured by value, since the long press comes long after this callback has
    // returned. Unlike OpenPlayer, this way in doesn't call Remember first.
    mOnFill = bind(this, [this](Card& card, const Player& player) {
        card.mOnLongPress = bind(this, [this, player] { openHub(New<AthleteDevelopmentTop2pt2::Builder>(), player); });
    });

    // The lists of a national team mark neither rented players nor those who could be made better.
    if (!IsIntlcMode(model->mDisplayMode)) {
        mItemList = model->Data->item_list;
        mRentalList = model->Data->rental_list;
        mPosCoin = [model](bool isZIzav) { return model->PosCoin(isZIzav); };
    }

    Array<String> labels(0);
    for (auto& tab : contents.tabs) labels.add(T(tab.label));
    mRadioBtn->SetBtns(labels, bind(this, &PickerView::showTab), contents.firstTab);
    for (int i = 0; i < labels.size(); ++i) mRadioBtn->SetEnable(i, contents.tabs[size_t(i)].isOpen);

    // New players whom the user hasn't seen yet are in reserve. The number of this group is also that of its tab.
    auto isUnseen = [&](auto& player) { return mNewUidRead.contains(player->uniq_id) && !mNewUidRead[player->uniq_id]; };
    // An entry of false means new and unseen; a player without an entry counts as seen. One unseen
    // player is enough for the badge.
    if (mAll.find(isUnseen)) mRadioBtn->Badge(Reserve).SetKey(GameDef::MENU_BADGE_TYPE_TEAM_PLAYERLIST_TAB_RESERVE);

    showTab(contents.firstTab);
}

bool PickerView::belongs(const Player& player, Group group) const {
    if (player->uniq_id == mContents.except) return false;
    // A player with a place in the deck fits exactly one group, so he never shows up under
    // Reserve, MyTeam or NonSelected.
    if (!ExtIsReserve_PosIdx(player)) return group == (ExtIsField_PosIdx(player) ? Stamen : Bench);

    // Whoever isn't in the deck belongs to a group of the club's tabs and to one of the national team's.
    bool wasNotCalledUp = player->d_type == GameDef::PLAYER_DATA_TYPE_NATIONAL_DUMMY;
    // For example, a reserve whose type is the national dummy matches Reserve and NonSelected but
    // not MyTeam.
    return group == Reserve || group == (wasNotCalledUp ? NonSelected : MyTeam);
}

void PickerView::showTab(int tab) {
    auto& model = *mContents.model;
    PlayerListInfo info = {.organizedUids = model.WorkingDeck()->GetUidList()};
    if (auto assistant = ExtGetAssistantData(model.ActiveDeck()); assistant && assistant->AssistantDetail)
        info.assistant = assistant;
    for (auto& matchesLeft : model.Data->pl_remain_match_list) info.playable[matchesLeft->uid] = matchesLeft;
    Group group = mContents.tabs[size_t(tab)].group;
    // Setup has to run before the next call, which reads its result through Shown.
    Setup(mAll.where([&](auto& player) { return belongs(player, group); }), mContents.sortMode, mContents.place, info);
    Open::SetPlayersShown(Shown(), model.mUniformSettingGroup);  // for a long press on the card above the list
    mOnListed();
}

bool PickerView::IsRented(const Player& player) const { return ExtIsRented(player, mRentalList); }

void PickerView::OpenPlayer(const Ref<AthleteDevelopmentTop2pt2::Builder>& hub, const Player& player) {
    Remember(player);
    openHub(hub, player);
}

void PickerView::openHub(const Ref<AthleteDevelopmentTop2pt2::Builder>& hub, const Player& player) {
    hub->mPlayerDetail = player;
    hub->mPlayerDetailList = Shown().copy();
    hub->mUniformSettingGroup = mContents.model->mUniformSettingGroup;
    // Holds the place and the list instead of this view, so switching players over there moves the
    // remembered position without touching the view.
    hub->mOnSwitch = unbound(
        [place = mContents.place, shown = Shown()](const Player& seen) { place->Remember(shown.indexOf(seen), seen->uniq_id); });
    hub->ChangeScene();
}

void PickerView::Leave(Palvo::Scene::Base& scene, const Callback<>& goBack) {
    if (!mContents.model) return goBack();  // nothing has been shown yet
    bool hasSeenNew = false;
    for (auto& [uid, isSeen] : mContents.model->m_newUid_read_dict) hasSeenNew = hasSeenNew || isSeen;
    if (!hasSeenNew) return goBack();
    // Going back waits for the reply. The marks are emptied first, so that a second call of Leave
    // finds nothing seen and sends nothing.
    scene.AddIndependentJob(ByMode<Team::TeamPlayerNewFlagOffRequest>::Create(), [model = mContents.model, goBack](auto reply) {
        ApplyReply(*reply);
        model->m_newUid_read_dict = {};
        goBack();
    });
}

String GetSceneBg(const OrganizationModel& model) {
    return model.IsStarChanllengeDispMode() ? AbName::EventStarChallenge::Bg() : AbName::Organization::Bg("bg_organization");
}

}  // namespace Palvo::Scenes::Organization
