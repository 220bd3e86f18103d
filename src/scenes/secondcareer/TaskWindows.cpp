// Three windows about the tasks against one club: the tasks with their rewards; the tasks before and after a match; one reward.
#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "api/Prize.h"
#include "api/SecondMode.h"
#include "api/ZIzavHome.h"
#include "engine/ui/Kit.h"
#include "model/ext/Prizes.h"
#include "model/features/Models.h"
#include "model/open/Details.h"
#include "model/open/Match.h"
#include "model/open/SecondCareer.h"
#include "model/open/Shop.h"
#include "scenes/secondcareer/TaskSheet.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/MultiIcon.h"

namespace Palvo::Scenes {

using namespace HttpRequest;
using namespace engine::kit;
using PALVO::Server::Define::GameDef;

namespace ZIzavMissionDetail {
namespace {

// Receivable is 3 and Received is 4. Fill compares these with reward.status directly, so they must
// stay equal to the server's numbers. For a status outside these three, Fill shows neither button.
enum Status { NotEarned = 2, Receivable, Received };  // as the server numbers them

struct RewordItem : Component, OwnLook {
    ELEMENT(Label, mCountTxt);
    ELEMENT(Shared::MultiIcon2, mIcon);
    ELEMENT(Button, mAcceptBtn, filled);
    ELEMENT(Button, mDetailBtn, text("mission_status_details"));
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(TaskSheet, mSheet);
    ELEMENT(Label, mRewardTxt, text("league_info_reward"));
    ELEMENT(RewordItem[3], mRewardItems, span(.33f));
    ELEMENT(Button, mCloseBtn, text("common_confirm"), filled, wayOut);
};

class Scene : public Screen<Builder, View> {
    // Goes through the builder on each call, because Accept puts a new info there. A reference
    // kept from Show would go on giving the old state.
    SSvZMMatchMissionInfo& club() const { return *mBuilder->mSSvZMMatchMissionInfo; }

    void Show() override {
        mView->mSheet->Show(club().name, club().emblem_country_id, club());
        mView->mRewardTxt->SetStyle(text(22, kFaint, kLeft, kBold));  // looks like the heading of the tasks
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        ShowRewards();
    }

    // Runs when the window opens and again after a reward has been received, so Fill has to set
    // each property for every status and can't rely on a fresh item.
    void ShowRewards() {
        // Fill reads prize_list[0], so rewards without a prize have to be dropped first. The index
        // that Fill gets counts only the rewards that are left.
        auto rewards = club().prize_list.where([](auto& reward) { return !reward->prize_list.empty(); });
        FillSlots(mView->mRewardItems, rewards, bind(this, &Scene::Fill));
    }

    void Fill(RewordItem& item, SSvZMission& reward, int index) {
        // What counts is how many tasks are cleared, not which ones. With two cleared, the rewards
        // at index 0 and 1 take their status from the server, and the one at index 2 is NotEarned
        // whatever the server says.
        int cleared = club().mission_list.where([](auto& task) { return task->clear_flg == 1; }).size();
        int status = index < cleared ? reward.status : NotEarned;  // each task that is cleared earns the next reward
        auto prize = reward.prize_list[0];                         // a reward shows only its first prize

        // The reward at index 0 needs one medal, hence the + 1.
        item.mCountTxt->SetText(T("zizav_mission_medals", index + 1));
        item.mIcon->SetUp(prize);
        // A manager's card opens his details only by a long press; here a tap does so, too.
        if (prize->type == GameDef::PRIZE_TYPE_HEADCOACH)
            item.mIcon->SetClickEvent(unbound([id = prize->id] { Open::Detail(New<ClManagerData>(id, nullptr)); }));
        item.mIcon.node()->GetOrAddComponent<GroupAlpha>()->SetAlpha(status == Received ? .4f : 1);

        // A received reward keeps this button as a sign of its state, but it can't be pressed. A
        // reward that isn't earned yet has the details button in its place.
        item.mAcceptBtn->SetActive(status == Receivable || status == Received);
        item.mAcceptBtn->SetInteractable(status == Receivable);
        item.mAcceptBtn->SetText(T(status == Received ? "mission_status_complete" : "mission_status_receipt"));
        // `idx` is the number by which the server knows the reward. It isn't `index`, the place
        // among the rewards shown here. Both captured values are copies, since `reward` is only a
        // reference for the time of this call.
        item.mAcceptBtn->onClick = bind(this, [this, idx = reward.idx, prize] { return Accept(idx, prize); });

        item.mDetailBtn->SetActive(status == NotEarned);
        item.mDetailBtn->onClick = unbound([prize] {
            auto window = New<ZIzavPrizeDetail::Builder>();
            window->mType = prize->type;
            window->mId = prize->id;
            window->AddScene();
        });
    }

    // Claims the reward, then shows it in a dialog. The rows behind are brought up to date only
    // when that dialog is closed.
    Routine Accept(int idx, Ref<SSvPrize> prize) {
        // The rest waits for the reply, so the dialog isn't built before the server has answered.
        auto reply = co_await Job(ZIzavHome::ZIzavMatchLeagueTaskReceiveRequest::Create(club().team_id, idx));

        auto cell = New<SSvPrizeDialogCell>();
        // The dialog shows the prize that was on the button, not one read from the reply.
        cell->prize = prize;
        auto shown = New<SSvPrizeDialog>();
        shown->name = T("home_mission_reward_recipt_dialog_context");
        shown->info = "";
        shown->cell_list = {cell};

        auto window = New<ItemGetMulti::Builder>();
        window->mPrizeDialog = shown;
        window->mOnCloseClickedCb = bind(this, [this, reply] {
            // The reply can hold the tasks of several clubs, so this one is looked up by its
            // team_id. If it isn't among them, the builder keeps the old info.
            if (auto* now = reply->match_mission_list.find([&](auto& one) { return one->team_id == club().team_id; }))
                mBuilder->mSSvZMMatchMissionInfo = *now;
            // Has to follow the exchange above, since it reads the club from the builder.
            ShowRewards();
            mBuilder->mZIzavMissionModel->SetResponse(reply);  // the list below this window shows it, too
        });
        window->AddScene();
    }
};

// ---- Looks

void RewordItem::Dress() {
    plate(column(node(), {.x = 8, .y = 8}), kPanel);
    put(node(), mCountTxt);
    say(mCountTxt, 22, kInk);
    put(row(box(node())), mIcon);
    sized(mIcon, 96, 96);
    put(column(box(node())), mAcceptBtn, mDetailBtn);
    for (auto* button : {&mAcceptBtn, &mDetailBtn}) room(*button->node(), {.width = 150, .height = 64, .growX = 1});
}

SCREEN("Prefabs/Home/win_zizav_fight_mission_details")

}  // namespace
}  // namespace ZIzavMissionDetail

namespace ZIzavMissionInfo {
namespace {

constexpr float kBetweenTasks = .3f;  // seconds

struct View : DaskExtensions::ViewBase {
    ELEMENT(TaskSheet, mSheet);
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
    ELEMENT(Button, mNextBtn, text("common_next"), filled);

    // Once the window has come in, the newly cleared ones of these tasks light up. None when nothing is to light up.
    Ref<SSvZMMatchMissionInfo> mAnimatedTasks;
    void AnimInEnd() override {
        ViewBase::AnimInEnd();
        // Takes the tasks out of the field, so they light up only once, even if AnimInEnd runs
        // again.
        auto tasks = std::exchange(mAnimatedTasks, nullptr);
        if (tasks) StartRoutine(ClearNew(tasks));
    }

    Routine ClearNew(Ref<SSvZMMatchMissionInfo> tasks) {
        auto& rows = mSheet->mMissionView;
        // Row i shows task i, as TaskSheet::Show has filled them. The smaller size is the limit,
        // since the sheet has three rows: with five tasks only the first three are looked at, and
        // with two the third row is left alone.
        for (int i = 0; i < std::min(rows.size(), tasks->mission_list.size()); ++i) {
            // Skips the pause as well, so the older tasks cause no gap between the new ones.
            if (tasks->mission_list[i]->new_flg != 1) continue;
            Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_LEVEL_UP);
            // The routine is started and not awaited. It takes about .25 seconds and the pause
            // below .3, so the medals light up one after another.
            rows[i]->StartRoutine(rows[i]->Clear());
            co_await seconds(kBetweenTasks);
        }
    }
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        auto& club = *mBuilder->mSSvMatchTeam;
        // Without tasks an empty info is used, so the sheet can still show the club's name and
        // emblem.
        auto tasks = mBuilder->mSSvZMMatchMissionInfo ? mBuilder->mSSvZMMatchMissionInfo : New<SSvZMMatchMissionInfo>();
        bool lightsUpLater = mBuilder->mUseAnim;  // what the match has cleared looks open until then
        mView->mSheet->Show(club.name, club.emblem_country_id, *tasks, lightsUpLater);
        // Just one of the two buttons is visible, depending on the flag, and both close the window
        // in the same way.
        mView->mCloseBtn->SetActive(!mBuilder->mFlg_NextBtn);
        mView->mNextBtn->SetActive(mBuilder->mFlg_NextBtn);
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
        mView->mNextBtn->onClick = bind(this, &Scene::Close);
        // Only handed over here: AnimInEnd starts the lighting once the window has come in.
        // Without the animation the field stays null, and the sheet has already drawn the new
        // tasks as cleared.
        if (lightsUpLater) mView->mAnimatedTasks = tasks;
    }

    // However the window is closed, the report of the match goes on.
    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->mOnCloseClickedCb); }
};

SCREEN("Prefabs/Match/win_zizav_mission_result")

}  // namespace
}  // namespace ZIzavMissionInfo

namespace ZIzavPrizeDetail {
namespace {

// The picture of a prize, whatever it is.
struct Portrait : Component, OwnLook {
    ELEMENT(Shared::MultiIcon2, mIcon);

    void Dress() override {
        row(node());
        sized(mIcon, 160, 160);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mNameTxt, heading);
    ELEMENT(Portrait, mPortrait);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // The builder carries only a type and an id, while the icon, the name and the description
        // are all asked for with a prize, so one is made from the two.
        auto prize = New<SSvPrize>();
        prize->type = mBuilder->mType;
        prize->id = mBuilder->mId;
        // The prize made above was given no amount, so the number on the icon is hidden.
        mView->mPortrait->mIcon->SetUp({.mPrize = prize, .mIsHideNum = true, .mIsTouchable = false});
        mView->mNameTxt->SetText(GetPrizeName(prize));
        mView->mInfoTxt->SetText(GetPrizeInfo(prize));
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }
};

SCREEN("Prefabs/Home/win_zizav_fight_mission_item_details")

}  // namespace
}  // namespace ZIzavPrizeDetail
}  // namespace Palvo::Scenes
