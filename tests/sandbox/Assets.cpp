/*
 * Checks which file assetFor picks for a path with a language in it: a banner with words differs
 * by language, while an emblem is the same in Japanese and French.
 */
#include "sandbox/server/host/Assets.h"

#include "engine/Files.h"

#include <gtest/gtest.h>

using namespace sandbox;

namespace {

TEST(Assets, onlyPicturesWithWordsDifferByLanguage) {
    auto bytesOf = [](const std::string& file) { return files::read(assetFor("Android/1/" + file)).value_or(""); };
    std::string japanese = bytesOf("ja/assets/banner_tower.png");
    std::string english = bytesOf("en/assets/banner_tower.png");
    EXPECT_NE(english, "");
    EXPECT_NE(japanese, english);
    EXPECT_NE(bytesOf("zh_hant/assets/banner_tower.png"), english);
    EXPECT_NE(bytesOf("ja/assets/emblem00.png"), "");
    EXPECT_EQ(bytesOf("ja/assets/emblem00.png"), bytesOf("fr/assets/emblem00.png"));
    EXPECT_NE(assetVersion(0), assetVersion(1)) << "a player who changes the language must get the other pictures";
    // A path that climbs out of its folder gets no file.
    EXPECT_EQ(assetFor("Android/1/../host/ab_list.txt"), "");
}

}  // namespace
