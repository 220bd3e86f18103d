#include "shell/Header.h"

#include "api/Prize.h"
#include "model/Context.h"
#include "shell/Resource.h"
#include "tests/Screens.h"

#include <gtest/gtest.h>

using namespace Palvo;

static Ref<HttpRequest::SSvResourceInfo> money(int coin) {
    auto info = New<HttpRequest::SSvResourceInfo>();
    info->coin = coin;
    return info;
}

static std::string coins() { return shown("mCoinTxt").substr(std::string("[cus icon=icon_coin] ").size()); }

TEST(Header, countsMoney) {
    int done = 0;
    auto count = unbound([&] { ++done; });
    Header::instance().Register({});
    Context::SetResourceInfo(money(1000));
    settle(1);
    Util::Resource::ReadyResourceAnim(money(2000));
    settle(1);
    EXPECT_EQ(coins(), "1,000");
    Util::Resource::PlayResourceAnim(count);
    settle(24);
    EXPECT_GT(coins(), "1,300");
    EXPECT_LT(coins(), "1,700");
    EXPECT_EQ(done, 0);
    settle(30);
    EXPECT_EQ(coins(), "2,000");
    EXPECT_EQ(done, 1);
    Util::Resource::PlayResourceAnim(money(2000), count);
    EXPECT_EQ(done, 2) << "there is nothing to count";
    Util::Resource::PlayResourceAnim(money(0), count);
    Header::instance().Hide();
    EXPECT_EQ(done, 3) << "and nobody to see it";
}
