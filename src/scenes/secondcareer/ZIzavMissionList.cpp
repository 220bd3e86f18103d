// The tasks against each club, and what their medals open.
#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/SecondMode.h"
#include "api/ZIzavHome.h"
#include "engine/ui/Kit.h"
#include "model/features/Models.h"
#include "model/open/SecondCareer.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "shell/skit/PointFor.h"
#include "ui/AbName.h"
#include "ui/BadgeObj.h"
#include "ui/EventListener.h"
#include "widgets/Emblem.h"
#include "widgets/RadioBtn.h"

namespace Palvo::Scenes::ZIzavMissionList {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::ZIzavHome;
using namespace engine::kit;
using PALVO::Server::Define::GameDef;

// Shows the tasks against each club and the rewards for the total number of medals, on two tabs of
// one page. Load turns the server's reply into a model, and Show hooks Refresh to that model's
// observers, so that replies taken later, such as the one in Receive, can be drawn the same way.
// The builder holds the chosen tab, the club whose window is open and the place in the club list,
// so that the page can be shown again as the user left it.
constexpr const char* kMedal = "certificate";

struct MatchMissionListCell : Component, OwnLook {
    ELEMENT(Shared::Emblem, mEmblem);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Image[3], mMedals);  // each is lit when its task has been cleared
    ELEMENT(BadgeObj, mBadge);
    void Dress() override;

    // With all medals won, the club's card is framed in gold, so that the page fills up like an album.
    void SetComplete(bool isComplete) {
        // The shape is read, changed in two fields and set again, so that the rest of what Dress
        // gave the card stays.
        auto* ground = node().GetComponent<Image>();
        Shape shape = ground->shape();
        shape.border = isComplete ? 4 : 0;
        shape.borderColor = kGold;
        ground->SetShape(shape);
        ground->SetColor(isComplete ? kCream : kWhite);
    }
};

// One reward: FillTotal writes the number from cond_max_val beside a medal picture, then what it
// opens, then the button to take it.
struct TotalMissionListCell : Component, OwnLook {
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mDetailTxt);
    ELEMENT(Button, mReceiveBtn, filled);
    void Dress() override;
};

// The number of medals won so far. The guide can point at this box, whichever tab is chosen.
struct Counter : Component, OwnLook {
    ELEMENT(Label, mCaptionTxt, text("zizav_mission_medal_count"));
    ELEMENT(Label, mCountTxt);
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("home_mission"));
    ELEMENT(Counter, mCounter, top);
    ELEMENT(Shared::RadioBtn, mTabPi, top);
    ELEMENT(List<MatchMissionListCell>, mMatchMissionList, columns(4), icon("futbol-o"));
    ELEMENT(List<TotalMissionListCell>, mTotalMissionList, icon("check-square-o"));
};

class Scene : public Screen<Builder, View> {
    // Show uses mModel without a check, so it relies on this reply having come first.
    void Load() override {
        AddJobLoadBgmNPlay(AbName::BGM::MainFromClubHouse());
        SetSceneBG(AbName::Home::Bg());
        AddJob(ZIzavMatchLeagueTaskListRequest::Create(),
            [this](auto reply) { mModel = New<ZIzavMissionModel>(reply, ZIzavMissionModel::TabType(mBuilder->mSelectTabType)); });
    }

    void Show() override {
        int tab = int(mBuilder->mSelectTabType);
        // The tab number is cast to and from TabType, so the captions must stand in the order of
        // that enum's values.
        mView->mTabPi->SetBtns({T("zizav_mission_match_tab"), T("zizav_mission_total_tab")}, bind(this, &Scene::SelectTab), tab);
        mModel->Observers += bind(this, &Scene::Refresh);
        Refresh();
        // Refresh fills both lists whatever the tab, so the one that isn't chosen has to be hidden
        // here.
        SelectTab(tab);

        // If the user left this page from a club's window, he comes back to that window.
        auto* club = mModel->Data->match_mission_list.find([&](auto& one) { return one->team_id == mBuilder->mSelectTeamId; });
        // Returning here also skips the guide, which would otherwise play while the club's window
        // is open.
        if (club) return OpenDetail(*club);

        // Finds the node that a step of the guide points at, or null if there is nothing to show.
        auto targetOf = [this](int request) -> Node* {
            if (request == GameDef::SKIT_CL_FLAG_ZIZAV_MISSION_MEDAL) return mView->mCounter.node();
            // The message speaks of a player's page, but means this one.
            if (request != GameDef::SKIT_CL_FLAG_ZIZAV_MISSION_TEAM)
                return Palvo::Base::Drama::LogUnknownRequest(request, "育成画面_プレースタイルタブでは");

            // On the other tab the club cards are inactive, so there is no visible card to point
            // at.
            if (mBuilder->mSelectTabType != TabType::Match) {
                logWarning("対戦ミッションタブが選択されていないため強調表示できません.");
                return nullptr;
            }
            // The first card stands for all clubs. With an empty list there is no row, and the
            // result is null.
            auto* first = mView->mMatchMissionList.row(0);
            return first ? &first->node() : nullptr;
        };
        mView->StartRoutine(
            PlayGuide(mModel->Data->guide, {.report = ReportSeen::IfNeeded, .byMainCall = true}, PointsAt(*this, targetOf)));
    }

    void SelectTab(int tab) {
        // Kept in the builder, since Show starts from this tab and the guide checks it before it
        // points at a card.
        mBuilder->mSelectTabType = TabType(tab);
        mView->mMatchMissionList->SetActive(TabType(tab) == TabType::Match);
        mView->mTotalMissionList->SetActive(TabType(tab) == TabType::Total);
    }

    void Refresh() {
        mView->mCounter->mCountTxt->SetText(Format::text("{0}", mModel->Data->comp_task_total_num));
        mView->mTabPi->Badge(int(TabType::Match)).SetKey(GameDef::MENU_BADGE_TYPE_ZIZAV_MISSION_TAB_MATCH);
        mView->mTabPi->Badge(int(TabType::Total)).SetKey(GameDef::MENU_BADGE_TYPE_ZIZAV_MISSION_TAB_UNLOCK);
        mView->mMatchMissionList.Show(mModel->Data->match_mission_list, bind(this, &Scene::FillClub));
        // Only the club list keeps its place in the builder; the list of rewards doesn't.
        mView->mMatchMissionList->Keep(mBuilder->mPlace);
        mView->mTotalMissionList.Show(mModel->Data->total_mission_list, bind(this, &Scene::FillTotal));
    }

    void FillClub(MatchMissionListCell& cell, SSvZMMatchMissionInfo& club) {
        int cleared = club.mission_list.where([](auto& task) { return task->clear_flg == 1; }).size();
        auto badge = mModel->GetBadge(club.team_id);
        cell.mEmblem->SetInfo(club.emblem_country_id);
        cell.mNameTxt->SetText(club.name);
        // With three tasks, three cleared ones give the gold frame and two don't. A club without
        // tasks has 0 of 0, and the first condition keeps it from counting as complete.
        cell.SetComplete(cleared > 0 && cleared == club.mission_list.size());
        FillSlots(cell.mMedals, club.mission_list, [](Image& medal, SSvZMMatchMisison& task) {
            medal.SetShape({.fill = kNothing, .icon = kMedal, .iconShare = 1, .iconColor = task.clear_flg == 1 ? kGold : kLine});
        });
        // A club may have no badge in the model; the null then goes to the badge in its place.
        cell.mBadge->Set(badge ? badge->info : nullptr);
        EventListener::Get(cell.node()).mOnClick = bind(this, [this, club = Ref(&club)] { OpenDetail(club); });
    }

    void FillTotal(TotalMissionListCell& cell, SSvZMUnlockMission& task) {
        bool hasMedals = task.is_clear == 1;
        bool isReceived = task.is_already_unlock == 1;
        // Enough medals alone don't open the button: with is_clear 1 and is_enable_unlock 0 it
        // stays off, and with is_clear 0 it stays off whatever the other field says.
        bool canReceive = hasMedals && task.is_enable_unlock == 1;
        cell.mTitleTxt->SetText(Format::text("{0}", task.cond_max_val));
        cell.mDetailTxt->SetText(task.unlock_info);
        cell.mReceiveBtn->SetText(T(isReceived ? "mission_status_complete" : "mission_status_receipt"));
        cell.mReceiveBtn->SetInteractable(canReceive);
        cell.mReceiveBtn->onClick = bind(this, [this, idx = task.idx] { return Receive(idx); });
        cell.node().GetComponent<Image>()->SetColor(hasMedals && isReceived ? kLine : kWhite);
    }

    void OpenDetail(const Ref<SSvZMMatchMissionInfo>& club) {
        // Noted before the window opens, so that Show can find the club again if the user goes on
        // to another page from there.
        mBuilder->mSelectTeamId = club->team_id;
        auto window = New<ZIzavMissionDetail::Builder>();
        window->mSSvZMMatchMissionInfo = club;
        // The window gets the same model and not a second one, so changes made through it can
        // reach this page's Refresh.
        window->mZIzavMissionModel = mModel;
        window->AddScene();
    }

    void OnResumeScene() override { mBuilder->mSelectTeamId = -1; }  // no club's window is open now

    // The routine doesn't wait for the message to be closed. The callback therefore holds the
    // reply itself, and the row keeps its old look until then.
    Routine Receive(int idx) {
        auto reply = co_await Job(ZIzavUnlockRequest::Create(idx));
        Callback<> renewPage = bind(this, [this, reply] { mModel->SetResponse(reply); });  // once the user has read what he got
        QuickDialog(T("zizav_mission_total_mission_received_msg"), renewPage);
    }

    Ref<ZIzavMissionModel> mModel;
};

// ---- Looks

void MatchMissionListCell::Dress() {
    card(column(node(), {.x = 6, .y = 10}, 4));
    put(row(box(node())), mEmblem);
    crest(mEmblem, 88);
    put(column(box(node())), mNameTxt);
    say(mNameTxt, 20, kInk);
    room(*mNameTxt.node(), {.width = 130, .height = 50, .growX = 1});
    Node& medals = row(box(node()), {}, 2);
    for (auto& medal : mMedals) {
        put(medals, medal);
        sized(medal, 34, 34);
    }
    // Without this the card's column would give the badge a place of its own below the medals,
    // instead of leaving it at the corner.
    mBadge.node()->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    dock(*mBadge.node(), {1, 1}, {4, 4}, {40, 40});
}

void TotalMissionListCell::Dress() {
    card(row(node(), {.x = 16, .y = 14}, 12));
    // Mere decoration: it is gold for each reward, won or not, and no field keeps it, so FillTotal
    // can't change it.
    Node& medal = box(node());
    paint(medal, kWhite, {.fill = kNothing, .icon = kMedal, .iconShare = 1, .iconColor = kGold});
    room(medal, {.width = 56, .height = 56, .growX = 0});

    Node& words = row(box(node()), {}, 12);
    put(words, mTitleTxt, mDetailTxt, mReceiveBtn);
    room(words, {.width = 520, .growX = 1});
    say(mTitleTxt, 36, kInk);
    sized(mTitleTxt, 70, 56);
    say(mDetailTxt, 26, kInk, kLeft);
    room(*mDetailTxt.node(), {.width = 240, .growX = 1});
    sized(mReceiveBtn, 170, 72);
}

void Counter::Dress() {
    plate(row(node(), {.x = 20, .y = 8}));
    say(mCaptionTxt, 26, kSoft, kLeft);
    // The caption takes the spare width, which pushes the number to the right edge.
    room(*mCaptionTxt.node(), {.width = 300, .growX = 1});
    say(mCountTxt, 36, kGold, kRight);
}

SCREEN("Prefabs/Home/zizav_fight_mission")

}  // namespace
}  // namespace Palvo::Scenes::ZIzavMissionList
