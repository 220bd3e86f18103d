// The three rankings of the group event: of the groups, within the user's group, and of all users.
#include "api/Event.h"
#include "model/ext/Numbers.h"
#include "model/open/Event.h"
#include "scenes/event/RankingRow.h"
#include "shell/scene/Screen.h"
#include "widgets/RadioBtn.h"
#include "widgets/TwoWaySwitch.h"

namespace Palvo::Scenes::EverybodyPlays::Ranking {
namespace {

using namespace HttpRequest::Event;
using Shared::RankingRow;
using Entries = Array<RankingRow::Entry>;

// The values also index kTabs and are the numbers that the tab buttons report, so all of these
// must keep the same order.
enum TabType { Group, Ingroup, Total };  // also their places in the reply
// The values are the sides of the switch as well: 0 for the top, 1 for the user's own rank, in the
// order in which SetTexts gets the labels.
enum ViewType { Top, MyRank };

// Text keys for each tab, in the order of TabType. `nameHeading` differs because a row names a
// group in the first tab and a user in the others.
constexpr struct {
    const char *tab, *title, *nameHeading;
} kTabs[] = {
    {"event_everybodyplays_common_tab_ranking_group", "event_everybodyplays_ranking_title_ranking_group",
        "event_everybodyplays_ranking_index_group"},
    {"event_everybodyplays_common_tab_ranking_ingroup", "event_everybodyplays_ranking_title_ranking_ingroup",
        "event_everybodyplays_ranking_index_team"},
    {"event_everybodyplays_common_tab_ranking_total", "event_everybodyplays_ranking_title_ranking_total",
        "event_everybodyplays_ranking_index_group_team"},
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mListTtlTxt, heading);
    ELEMENT(Shared::RadioBtn, mTab3Btn, top);
    ELEMENT(Label, mUpdateInfoTxt, top, note);
    ELEMENT(Label, mUpdateTimeTxt, top, note);
    ELEMENT(RankingRow, mHeadings, top);
    ELEMENT(List<RankingRow>, mRankingList, text("event_ranking_empty"), icon("trophy"));
    ELEMENT(Shared::TwoWaySwitch, mViewTypeBtns, bottom, span(1));
};

// Fills what rows of groups and of users have in common; the callers add name, picture and isOwn.
// Points arrive as text: "1200" becomes the number 1200 and is formatted for the user's language,
// while text that isn't a whole number counts as 0.
RankingRow::Entry entryOf(int rank, const String& point) {
    return {.rank = Format::text("{0}", rank),
        .points = T("event_everybodyplays_common_pt", LocalizedNumberFormat(Format::toWhole(point).value_or(0)))};
}

class Scene : public Screen<Builder, View> {
    void Load() override {
        AddJob(EventGroupRankingViewRequest::Create(), [this](auto reply) { mResponseCache = reply; });
    }

    void Show() override {
        Array<String> names(0);
        for (auto& tab : kTabs) names.add(T(tab.tab));
        // Each control passes on the current value of the other one, so a change of tab keeps the
        // chosen side of the switch, and a change of side keeps the tab.
        mView->mTab3Btn->SetBtns(names, bind(this, [this](int tab) { UpdateList(TabType(tab), mViewType); }));

        // Who takes no part has no ranking within a group. A reply without any rankings closes no tab.
        mView->mTab3Btn->SetEnable(Ingroup, !mResponseCache->tab_info || usersOf(Ingroup));

        mView->mViewTypeBtns->SetTexts(T("event_everybodyplays_ranking_btn_top"), T("event_everybodyplays_ranking_btn_my_rank"));
        mView->mViewTypeBtns->mOnChosen = bind(this, [this](int type) { UpdateList(mTabType, ViewType(type)); });
        mView->mUpdateInfoTxt->SetText(mResponseCache->info_msg);
        mView->mUpdateTimeTxt->SetText(mResponseCache->info_time);
        // Comes last because it fills the list and sets both controls' state, which needs the
        // texts and handlers above.
        UpdateList(Group, MyRank);
    }

    void UpdateList(TabType tab, ViewType viewType) {
        // Both members must be set before the rows are built, since userRows reads them instead of
        // taking arguments.
        mTabType = tab;
        mViewType = viewType;
        mView->mListTtlTxt->SetText(T(kTabs[tab].title));
        mView->mHeadings->SetHeadings(
            "event_everybodyplays_ranking_index_rank", kTabs[tab].nameHeading, "event_everybodyplays_ranking_index_point");
        mView->mUpdateInfoTxt->node().parent()->SetActive(tab == Group);  // the plate with both notes
        // The ranking of groups comes as a single list, so there is nothing to switch between. The
        // side is remembered while the switch is hidden and applies again in the next tab of
        // users.
        mView->mViewTypeBtns->SetActive(tab != Group);
        mView->mViewTypeBtns->SetSide(viewType);

        auto rows = tab == Group ? groupRows() : userRows();
        // Decides whether the list looks for the user's own row. In the tab of groups it always
        // does, even if mViewType is Top; in the tabs of users only for MyRank, so Total with Top
        // doesn't.
        bool seeksOwn = tab == Group || viewType == MyRank;
        RankingRow::ShowAll(mView->mRankingList, rows, seeksOwn);
    }

    Entries groupRows() const {
        auto tab = mResponseCache->tab_info.get(Group);
        // Either level can be missing from the reply; the list then shows its text for an empty
        // ranking.
        if (!tab || !tab->tab_info_group_ranking) return Entries(0);
        return tab->tab_info_group_ranking->rank_info_list.map([own = tab->tab_info_group_ranking->own_group_id](auto& group) {
            auto entry = entryOf(group->rank, group->point);
            // A group without details still gets its row, with rank and points but no name,
            // picture or mark as the user's own.
            if (!group->group_info) return entry;
            entry.name = group->group_info->group_name;
            entry.groupImage = group->group_info->group_img;
            entry.isOwn = group->group_info->group_id == own;
            return entry;
        });
    }

    // The ranking of users in this tab; none when the user himself takes no part.
    Ref<SSvEventResTabRanking> usersOf(TabType type) const {
        // Show also uses this to decide whether the Ingroup tab can be chosen, so a tab that is
        // open and a list that has rows follow the same rule.
        auto tab = mResponseCache->tab_info.get(type);
        return tab && tab->tab_info_ranking && tab->tab_info_ranking->own_rank_info ? tab->tab_info_ranking : nullptr;
    }

    Entries userRows() const {
        auto ranking = usersOf(mTabType);
        if (!ranking) return Entries(0);
        // Both lists come in the same reply, so changing the side needs no new request.
        return (mViewType == Top ? ranking->rank_info_list_top : ranking->rank_info_list_near_own).map([&](auto& user) {
            auto entry = entryOf(user->rank, user->point);
            entry.name = user->user_name;
            entry.emblem = user->emblem_country_id;
            // own_rank_info needs no test here, because usersOf returns null for a ranking without
            // it.
            entry.isOwn = user->user_id == ranking->own_rank_info->user_id;

            // `user_info` tells of each group who is in it. Within one group, all rows would have the same picture.
            auto* group = mResponseCache->user_info.find([&](auto& one) { return one->user_id_list.contains(user->user_id); });
            // A user who is in none of the listed groups keeps an empty groupImage.
            if (group && mTabType == Total) entry.groupImage = (*group)->group_img;
            return entry;
        });
    }

    Ref<EventGroupRankingViewResponse> mResponseCache;
    TabType mTabType = Group;
    ViewType mViewType = MyRank;
};

SCREEN("Prefabs/EventEverybodyPlays/everybody_plays_ranking_information", .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::EverybodyPlays::Ranking
