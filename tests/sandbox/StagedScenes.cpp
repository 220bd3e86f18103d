#include "engine/Bundle.h"
#include "engine/Files.h"
#include "engine/space/Motion.h"
#include "engine/space/Skeleton.h"
#include "sandbox/server/host/Assets.h"

#include <gtest/gtest.h>

TEST(StagedScenes, aHandThatWasRaisedHangsLooseAgain) {
    std::string file = sandbox::assetFor("Android/1/ja/assets/ch_bdy_basemodel_sc");
    auto clips = engine::Bundle::open(files::read(file).value_or(""));
    ASSERT_TRUE(clips);

    // After a draw, he raises both hands for a high five, and then waves with the right one.
    auto clip = clips->load<engine::Motion>("sce_end_005_01_mn3.anim");
    ASSERT_TRUE(clip);
    auto isLeftHand = [](const engine::Motion::Track& track) { return track.bone == "L_Hand"; };
    auto hand = std::ranges::find_if(clip->tracks, isLeftHand);
    ASSERT_TRUE(hand != clip->tracks.end());

    auto degreesAt = [&](float seconds) { return engine::degreesBetween(hand->at(seconds / clip->length).rotation, {}); };
    EXPECT_GT(degreesAt(2), 45);
    EXPECT_LT(degreesAt(4), 1);
}
