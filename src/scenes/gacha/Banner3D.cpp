#include "scenes/gacha/Banner3D.h"

#include "api/Gacha.h"
#include "api/Player.h"
#include "api/Staff.h"
#include "chara3d/Sim3DChara.h"
#include "model/ext/Cards.h"
#include "scenes/gacha/Banner2D.h"
#include "ui/AbName.h"
#include "ui/EventListener.h"

namespace Palvo::Scenes::Gacha {

using namespace HttpRequest;
using namespace Base::Sim3D;

static constexpr float kSwitchIntervalSec = 12;  // until the next person comes, unless words or motions take longer
static constexpr float kMotionIntervalSec = 4;   // until the next motion begins, unless words or the last motion take longer
static constexpr float kEntranceSec = .5f;
static constexpr float kFadeOutSec = .3f;
static constexpr bool kIsForced = true;

static constexpr Vec3 kSwitchPos = {.8f, 0, 0};  // where people slide away to; they come from the other side
static TweenPos& slideOf(const Sim3DChara& chara) { return TweenPos::Get(chara.node(), "SwitchPos", {}, kSwitchPos); }

static Ref<MdlSetting> settingOf(const SSvGachaDetailInfo& info) {
    auto setting = MdlSettingPlayer(info.player, UniformSettingGroup(info.uniform).GetDefaultOrGk(info.player->pd_id));
    String motions = AbName::Motion::GachaBanner3DPlayerMotion(info.player->pos_id, info.motion_key);
    if (!motions.empty()) setting->Motions = New<MotionBundlePlayerDetail>(motions);
    return setting;
}

void Gacha3DBanner::Setup(const Argument& arg) {
    mArg = arg;
    auto& gacha = *arg.mGacha;

    // The gacha itself loses the entries that have nobody to show. So the overlay finds people by the same index as the stage.
    gacha.disp_player_list = gacha.disp_player_list.where([](auto& info) { return bool(info->player); });
    gacha.disp_headcoach_list = gacha.disp_headcoach_list.where([](auto& info) { return bool(info->headcoach); });

    SetCatchesRays(true);
    EventListener::Get(node()).mOnSwipe = bind(this, [this](Swipe way) {
        if (way == Swipe::Rgt) Prev(kIsForced);
        if (way == Swipe::Lft) Next(kIsForced);
    });

    if (arg.mIsManager)
        for (auto& info : gacha.disp_headcoach_list) Add(MdlSettingManager(info->headcoach->id));
    else
        for (auto& info : gacha.disp_player_list) Add(settingOf(*info));
    if (mPlayerList.empty()) return;
    arg.m2d->Setup(int(mPlayerList.size()), arg.mDetailBtnCb);
    StartRoutine(Load());
}

// One whose model can't be had counts as loaded: only his facts are seen.
void Gacha3DBanner::Add(const Ref<MdlSetting>& setting) {
    ++mLoadWaitCnt;
    auto* chara = Sim3DChara::Create(setting, bind(this, [this] { --mLoadWaitCnt; }));
    chara->SetAlpha(0);
    Attach(*chara);
    mPlayerList.push_back(chara);
}

Routine Gacha3DBanner::Load() {
    co_await until([this] { return mLoadWaitCnt == 0; });
    Play(mArg.mPlayerIndex);
}

void Gacha3DBanner::Play(int playerIdx) {
    int count = int(mPlayerList.size());
    StopAllRoutines();
    for (auto& chara : mPlayerList) chara->SetActive(false);
    mCurrentPlayerIdx = playerIdx;
    if (playerIdx < 0) mCurrentPlayerIdx = count - 1;
    if (playerIdx >= count) mCurrentPlayerIdx = 0;
    mArg.m2d->Play();
    mArg.m2d->SetContent(*mArg.mGacha, mCurrentPlayerIdx);

    Sim3DChara& chara = *mPlayerList[size_t(mCurrentPlayerIdx)];
    chara.SetActive(true);
    chara.SetMotion(Motion::Idle);
    TweenAlphaModel::Of(chara.node()).FromTo(0, 1, kEntranceSec);
    slideOf(chara).FromTo(-kSwitchPos, {}, kEntranceSec);
    StartRoutine(Perform());
    StartRoutine(SwitchLater());
}

// A player shows one motion after the other, each at least until the words about his skill have run past. If there is one to end
// with, he leaves with it. Managers only stand there.
Routine Gacha3DBanner::Perform() {
    Handle<Sim3DChara> chara = mPlayerList[size_t(mCurrentPlayerIdx)];
    auto motions = chara->MdlSettings()->Motions.as<MotionBundlePlayerDetail>();
    if (!motions) co_return;
    co_await seconds(kEntranceSec);
    motions->Init();
    do {
        chara->NextMotion();
        mMotionAnimSec = motions->MainMotionLength();
        co_await seconds(std::max({mArg.m2d->SkillScrollDuration(), mMotionAnimSec, kMotionIntervalSec}));
    } while (!motions->IsFinishedMainMotion());
    chara->NextMotion();  // the one with which he leaves
    Next(!kIsForced);
}

// How long somebody stays at most. His own motions haven't been measured yet, so the latest one of the person before has to do.
Routine Gacha3DBanner::SwitchLater() {
    co_await seconds(std::max({mArg.m2d->SkillScrollLoopSec(), mMotionAnimSec, kSwitchIntervalSec}));
    Next(kIsForced);
}

void Gacha3DBanner::Change(bool isForced, int step) {
    if (mCurrentPlayerIdx < 0 || mArg.m2d->IsChanging()) return;
    Sim3DChara& chara = *mPlayerList[size_t(mCurrentPlayerIdx)];
    if (isForced) slideOf(chara).FromTo({}, kSwitchPos);
    chara.FadeOutModel(kFadeOutSec);
    mArg.m2d->Change(bind(this, [this, step] { Play(mCurrentPlayerIdx + step); }));
}

}  // namespace Palvo::Scenes::Gacha
