#include "scenes/mission/PanelBoard.h"

#include "api/GameDef.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "ui/LoadAsync.h"
#include "widgets/PrizeCell.h"

namespace Palvo::Scenes::PanelMission {

using namespace engine::kit;

constexpr int kSide = PanelBoard::kSide;
constexpr float kCell = 220;
constexpr float kShare = 1.f / kSide;  // of the sheet's picture, which each panel shows a part of

bool isCleared(const Ref<HttpRequest::SSvMission>& mission) {
    return mission->status == GameDef::MISSION_VIEW_STATUS_CLEAR ||
           mission->status == GameDef::MISSION_VIEW_STATUS_PRIZE_RECEIVED;
}

void PanelCell::Show(
    const Ref<HttpRequest::SSvMission>& mission, bool isLocked, int slot, const String& picture, const Callback<>& onClick) {
    auto reward = mission->prize_list.get(0);
    mIcon->SetActive(bool(reward));
    if (reward) {
        auto icon = Shared::IconsOf(mission->prize_list, mission->wear_list)[0];
        icon.mIsHideNum = true;
        icon.mIsTouchable = false;
        mIcon->SetUp(icon);
    }
    mItemNumText->SetText(reward ? T("mission_panel_cell_reword_num", reward->prize->num) : String(""));
    mMissionText->SetText(mission->name_s);
    mLockObj->SetActive(isLocked);
    mBtn->onClick = onClick;
    mHasPicture = !picture.empty();
    if (mHasPicture) LoadAsync(*mPanelClearImage, picture);
    // Panels count from above, and the parts of a picture from below.
    mPanelClearImage->SetUvRect({float(slot % kSide) * kShare, float(kSide - 1 - slot / kSide) * kShare, kShare, kShare});
}

// The panel turns over from side to side. Halfway it is seen from its edge, as a thin line, and changes its face.
void PanelCell::SetUncovered(float share) {
    bool isTurned = share >= .5f;
    mBtn->SetActive(!isTurned);
    mPanelClearImage->SetActive(isTurned && mHasPicture);
    mPanelClearNoImage->SetActive(isTurned && !mHasPicture);
    node().SetLocalScale({std::max(std::abs(1 - 2 * share), .01f), 1, 1});
}

// The amount comes with its picture. It would be a bare number before.
void PanelCell::OnLateFrame() { mItemNumText.node()->GetOrAddComponent<GroupAlpha>()->SetAlpha(mIcon->arrivedShare()); }

// ---- Looks

void PanelCell::Dress() {
    // What is seen once the mission is cleared.
    mPanelClearImage.node()->Fill();
    mPanelClearImage->SetShape({.fill = kDusk});
    mPanelClearNoImage.node()->Fill(3);
    mPanelClearNoImage->SetColor(kWhite);
    mPanelClearNoImage->SetShape({.radius = kRound, .fill = kGood, .icon = "check", .iconColor = kWhite});

    // What covers them until then.
    Node& cover = *mBtn.node();
    cover.Fill(3);
    put(cover, mIcon, mMissionText, mItemNumText, mLockObj);
    for (Node* part : {mIcon.node(), mMissionText.node(), mItemNumText.node(), mLockObj.node()})
        part->GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    dock(*mMissionText.node(), {.5f, 1}, {0, -6}, {kCell - 22, 64});
    mMissionText->SetStyle(text(22, kInk, kCenter, kBold));
    dock(*mIcon.node(), {.5f, 0}, {0, 36}, {96, 106});
    dock(*mItemNumText.node(), {.5f, 0}, {0, 8}, {kCell - 22, 30});
    say(mItemNumText, 22, kInk);

    plate(*mLockObj.node(), kDim).Fill();
    mLockObj->SetShape({.radius = kRound, .icon = "lock", .iconShare = .3f, .iconColor = kWhite});
}

void PanelBoard::Dress() {
    constexpr float kRim = 8;  // of the frame, around the cells
    constexpr float kBoard = kSide * kCell + 2 * kRim;
    room(node(), {.width = 1, .height = kBoard, .minHeight = kBoard, .growX = 1, .growY = 0});
    Node& frame = plate(box(node(), "Frame"), kPlate);
    pin(frame, {.5f, .5f}, {kBoard, kBoard}).SetSiblingIndex(0);  // behind the cells
    for (int slot = 0; slot < mCells.size(); ++slot) {
        Node& cell = pin(*mCells[slot].node(), {.5f, .5f}, {kCell, kCell});
        cell.SetAnchoredPosition({float(slot % kSide - 1) * kCell, float(1 - slot / kSide) * kCell});
    }
    pin(*mCompleatAnime.node(), {.5f, .5f}, {kSide * kCell, 140});
    shout(mCompleatAnime, 96);
    hide(mCompleatAnime);
}

}  // namespace Palvo::Scenes::PanelMission
