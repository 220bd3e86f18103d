#include "shell/Header.h"

#include "api/Prize.h"
#include "model/Context.h"
#include "shell/Resource.h"
#include "shell/scene/Screen.h"
#include "tests/Screens.h"

#include <gtest/gtest.h>

using namespace Palvo;

namespace {

struct Builder : Page<"Busybody"> {};
struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mNameTxt);
};
struct Scene : Screen<Builder, View> {
    void OnBeforeChangeScene(const Callback<>& change) override { QuickDialog2Btn("?", change); }
};
SCREEN("Prefabs/Test/busybody")

}  // namespace

TEST(Header, leadsToFacilitiesWhenTheScreenAgrees) {
    open(New<Builder>());
    press("header_shop");
    EXPECT_NE(shown("mMessageTxt"), "") << "it isn't open yet";
    EXPECT_EQ(current(), "Busybody");
    for (const char* answer : {"キャンセル", "OK"}) {
        press("header_home");
        EXPECT_EQ(current(), "Dialog");
        press(answer);
    }
    settle();
    EXPECT_EQ(current(), "HomeTop");
}

static Ref<HttpRequest::SSvResourceInfo> money(int coin) {
    auto info = New<HttpRequest::SSvResourceInfo>();
    info->coin = coin;
    return info;
}

TEST(Header, countsMoney) {
    int done = 0;
    auto count = unbound([&] { ++done; });
    Header::instance().Register({});
    Context::SetResourceInfo(money(1000));
    settle(1);
    Util::Resource::ReadyResourceAnim(money(2000));
    settle(1);
    EXPECT_EQ(shown("mCoinTxt"), "1,000");
    Util::Resource::PlayResourceAnim(count);
    settle(24);
    EXPECT_GT(shown("mCoinTxt"), "1,300");
    EXPECT_LT(shown("mCoinTxt"), "1,700");
    EXPECT_EQ(done, 0);
    settle(30);
    EXPECT_EQ(shown("mCoinTxt"), "2,000");
    EXPECT_EQ(done, 1);
    Util::Resource::PlayResourceAnim(money(2000), count);
    EXPECT_EQ(done, 2) << "there is nothing to count";
    Util::Resource::PlayResourceAnim(money(0), count);
    Header::instance().Hide();
    EXPECT_EQ(done, 3) << "and nobody to see it";
}
