#include "api/Skit.h"
#include "model/open/Skit.h"
#include "model/open/Start.h"
#include "sandbox/server/Skits.h"
#include "sandbox/server/World.h"
#include "tests/Screens.h"
#include "tests/Server.h"
#include "shell/skit/Director.h"
#include "engine/Node.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;


TEST(SkitLook, x) {
    open(New<Maintainance::Builder>());
    openBundles();
    sandbox::World world("build/x");
    world.create();
    int shot = 0;
    for (const char* name : {"drawn"}) {
        auto skit = New<Drama::Argument>();
        skit->skit = sandbox::skit(world, name);
        skit->title = "昇格の夜";
        skit->title_type = 1;
        skit->ChangeScene();
        settle(40);
        for (int i = 0; i < 40 && current() != "Maintainance"; ++i) {
            picture("skit-" + std::to_string(shot++));
            if (current() == "Drama") press("btnText");
            else if (current() == "Month") press("mTapArea");
            else if (current() == "Drama.SelectChoice") press("mAnswerBtnGroupList", 1); else press("閉じる");
            settle(50);
        }
        printf("%s %d\n", current().c_str(), shot);
    }
    auto guide = New<Overlay_::Argument>();
    guide->skit = sandbox::skit(world, "guide");
    guide->checkPanel = 1;
    guide->requestCb = unbound([](Palvo::Base::Drama::Director& d) { d.CLRequestDone(); });
    open(guide);
    for (int i = 0; i < 20 && current() != "Maintainance"; ++i) {
        picture("skit-" + std::to_string(shot++));
        if (current() == "Overlay") press("btnText");
        else if (usable("mBtnClosePi")) press("mBtnClosePi"); else press("mBtnNextPi");
        settle(50);
    }
    auto hs = New<DramaHome::Argument>();
    hs->skit = sandbox::skit(world, "drawn");
    open(hs);
    settle(30);
    picture("skit-" + std::to_string(shot++));
    ADD_FAILURE();
}
