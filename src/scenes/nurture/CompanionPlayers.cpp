// All players of the club, from whom the companions of a run are picked.
#include "api/ColorDef.h"
#include "engine/ui/Kit.h"
#include "model/ext/Cards.h"
#include "scenes/nurture/StarChallengePlayerList.h"

namespace Palvo::Scenes::StarChallenge::CompanionSelect::PlayerList {
namespace {

// How full each position is. They stand below the tabs, in the same order.
struct PositionCounts : Component, OwnLook {
    ELEMENT(Tag[4], mPosCountTxts);

    void Set(TabType position, const String& count, bool hasPicks) {
        Tag& tag = *mPosCountTxts[int(position)];
        tag.SetText(count);
        tag.SetColor(hasPicks ? ColorDef::TextColor_Blue : ColorDef::TextColor_Black);
        tag.SetPlate(hasPicks ? palette::kNavy : palette::kTrough);
    }
    void Dress() override;
};

struct View : PlayerListView {
    ELEMENT(PositionCounts, mPosCounts, top);
    ELEMENT(Button, mResetBtn);
    ELEMENT(Button, mConfirmBtn, text("event_starchallenge_companion_btn_decide"), filled);
};

class Scene : public Screen<Builder, View> {
    // The players who are picked. The grid holds the same array, to mark them: it is changed in place, and never assigned anew.
    Array<int64_t>& picks() const { return mBuilder->mCachedDItemList; }

    void Load() override { LoadBackgroundAndMusic(*this, mBuilder->mResponse->bg_img); }

    void Show() override {
        // Other screens with such a view need these two. Here, mPosCounts tells more.
        mView->mDescriptionTxt->SetActive(false);
        mView->mCountTxt->SetActive(false);
        mGrid = New<StarChallengePlayerList>(*mView, mBuilder->mResponse, ListType::PlayerAll, picks());
        mGrid->onClickIcon = bind(this, &Scene::OnClickIcon);
        mGrid->onClickTab = bind(this, &Scene::OnClickTab);
        // A new filter may hide players who are picked.
        mGrid->mSortMenuClosedCb = bind(this, [this] {
            picks().resize(0);
            UpdateBtns();
        });
        mView->mResetBtn->onClick = bind(this, &Scene::OnClickReset);
        mView->mConfirmBtn->onClick = bind(this, [this] {
            // Not by the scene's own way back, which would ask whether to drop the picks.
            AddIndependentJob(EventNurtureIntroPlayerSetRequest::Create(picks()), [this] { Screen::OnBack2PreviousScene(); });
        });
        ShowTab(mBuilder->mInitTab);
        mView->mList->Keep(mBuilder->mScrollPosSnapshot);
    }

    void OnClickTab(TabType tab) {
        DropPicks(bind(this, [this, tab] { ShowTab(tab); }));
    }

    void ShowTab(TabType tab) {
        mBuilder->mInitTab = tab;  // the tab that is shown, also for a user who comes back
        mGrid->UpdateList(tab);
        UpdateBtns();
    }

    void UpdateBtns() {
        bool hasPicks = !picks().empty();
        mView->mConfirmBtn->SetInteractable(hasPicks);
        mView->mResetBtn->SetInteractable(hasPicks || !mGrid->companionsAt(mBuilder->mInitTab).empty());
        mView->mResetBtn->SetText(
            T(hasPicks ? "event_starchallenge_companion_btn_clear" : "event_starchallenge_companion_btn_reset"));
        UpdatePosCount();
    }

    void UpdatePosCount() {
        for (TabType tab : {TabType::FW, TabType::MF, TabType::DF, TabType::GK}) {
            int picked = tab == mBuilder->mInitTab ? picks().size() : 0;
            int taken = mGrid->companionsAt(tab).size() + picked;
            String count = T("event_starchallenge_companion_count", taken, mGrid->GetPosSlotMax(tab));
            mView->mPosCounts->Set(tab, count, picked > 0);
        }
    }

    void OnClickIcon(const Player& player) {
        if (mGrid->isCompanion(player)) {
            Callback<> remove = bind(this, [this, player] { Remove({player->uniq_id}); });
            return mGrid->OpenContextMenu(player, {{T("event_starchallenge_companion_btn_remove"), remove}});
        }
        if (mGrid->isBarred(player) || ExtIsTransferTraining(player) || player->inj_week > 0) return;
        bool wasPicked = picks().remove(player->uniq_id);
        if (!wasPicked) picks().add(player->uniq_id);
        mGrid->Refresh();
        UpdateBtns();
    }

    void Remove(const Array<int64_t>& companions) {
        AddIndependentJob(EventNurtureIntroPlayerResetRequest::Create(companions), [this](auto reply) {
            mGrid->RefreshList(reply->join_player_list);
            UpdateBtns();
        });
    }

    // The button first drops what is picked. Without picks, it removes the companions whom the list shows.
    void OnClickReset() {
        if (!picks().empty()) return DropPicks(bind(this, [this] { ShowTab(mBuilder->mInitTab); }));
        QuickDialog2Btn(
            T("event_starchallenge_companion_dialog_reset"), bind(this, [this] { Remove(mGrid->shownCompanions()); }));
    }

    // Asks whether the picks may be dropped, and then goes on. Without picks, it goes on at once.
    void DropPicks(const Callback<>& then) {
        if (picks().empty()) return then();
        QuickDialog2Btn(T("event_starchallenge_companion_dialog_clear"), bind(this, [this, then] {
            picks().resize(0);
            then();
        }));
    }

    void OnBack2PreviousScene() override {
        DropPicks(bind(this, [this] { Screen::OnBack2PreviousScene(); }));
    }

    Ref<StarChallengePlayerList> mGrid;
};

// ---- Looks

void PositionCounts::Dress() {
    using namespace engine::kit;
    row(node());
    for (auto& count : mPosCountTxts) {
        say(count, 24);
        count->SetRadius(17);
        count->SetMargin({16, 2});
        room(*count.node(), {.width = 64, .height = 34, .growX = 1, .growY = 0});
    }
}

SCREEN("Prefabs/EventStarChallenge/star_challenge_player_list", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::StarChallenge::CompanionSelect::PlayerList
