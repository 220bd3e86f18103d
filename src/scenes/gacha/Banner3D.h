#pragma once

#include "chara3d/Sim3DScene.h"
#include "model/open/Gacha.h"

namespace Palvo::Scenes::Gacha {

class Banner_2D_Base;

// The stage on which a gacha's featured players or managers appear one after the other. The next one comes when the last has
// shown what he can, after some time, or on a swipe.
class Gacha3DBanner : public Base::Sim3D::Sim3DScene {
public:
    struct Argument {
        GachaRef mGacha;
        bool mIsManager = false;
        Handle<Banner_2D_Base> m2d;  // the overlay, which tells who is on stage
        Callback<> mDetailBtnCb;
        int mPlayerIndex = 0;  // the player who comes first
    };
    void Setup(const Argument& arg);
    int CurrentIndex() const { return mCurrentPlayerIdx; }  // -1 while nobody is on stage
    // Whoever is on stage fades out for the next or the previous one. If he is forced to go, he also slides away.
    void Next(bool isForced) { Change(isForced, 1); }
    void Prev(bool isForced) { Change(isForced, -1); }

private:
    void Add(const Ref<Base::Sim3D::MdlSetting>& setting);
    void Change(bool isForced, int step);
    void Play(int playerIdx);
    Routine Load();
    Routine Perform();
    Routine SwitchLater();

    Argument mArg;
    std::vector<Handle<Base::Sim3D::Sim3DChara>> mPlayerList;
    int mLoadWaitCnt = 0;  // how many people are still being loaded
    int mCurrentPlayerIdx = -1;
    float mMotionAnimSec = 0;  // how long the latest motion takes
};

}  // namespace Palvo::Scenes::Gacha
