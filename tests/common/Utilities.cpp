/*
 * Tries out the shared helpers: routines with callbacks, records in XML, lines of text, throws,
 * slots and paths, and material keywords. The routine cases start a coroutine on a component, let
 * frames pass with settle and then look at what was logged or counted. The others call a helper
 * and compare its answer at once, apart from the lerp, which needs its frames too. Files are
 * written below the data folder, and the XML cases read them back by name.
 */
#include "api/Prize.h"
#include "common/CoroutineEx.h"
#include "common/DaskMath.h"
#include "common/Lerps.h"
#include "common/MaterialExtensions.h"
#include "common/RecordJson.h"
#include "common/SimplePathFinder.h"
#include "common/TextUtil.h"
#include "engine/Files.h"
#include "tests/Hand.h"
#include "tests/Log.h"

#include <gtest/gtest.h>

namespace {

using namespace DaskExtensions;
using namespace RORUR::Common;
using namespace Palvo::HttpRequest;

std::string gLog;

Routine work(bool fails) {
    co_await nextFrame();
    if (fails) throw std::runtime_error("broken");
}

TEST(Utilities, aRoutineTellsHowItEnded) {
    struct Host : Component {};
    auto* host = Node::Create("host")->AddComponent<Host>();
    Callback<> done = [] { gLog += "done "; };
    Callback<String> failed = [](String why) { gLog += std::string(why) + " "; };
    expectError("broken");
    StartCoroutineEx(*host, work(false), done, failed);
    StartCoroutineEx(*host, work(true), done, failed);
    // Stopped before its first wait is over, this one reports neither an end nor an error.
    StartCoroutineEx(*host, work(false), done, failed)->Stop();
    // A routine that should yield an int but ends without one counts as failed, which gives the
    // last entry of the log.
    auto silent = New<CoroutineExOf<int>>();
    silent->onError = failed;
    silent->Set(*host, work(false));
    silent->Start();
    settle(5);
    EXPECT_EQ(gLog, "done broken [Coroutine] No Response. ");
}

// Runs for ever and counts a step for each frame it has waited, so the count shows whether it is
// still going.
Routine count(int* steps) {
    for (;; ++*steps) co_await nextFrame();
}

TEST(Utilities, aStoppedRoutineGoesOnWhereItStood) {
    auto* host = Node::Create("host")->AddComponent<Component>();
    int steps = 0;
    auto handle = StartCoroutineEx(*host, count(&steps));
    // Makes the change, lets four frames pass and returns the steps made meanwhile. The exchange
    // also sets the counter back to 0, so that each call measures only its own frames.
    auto after = [&](auto change) {
        change();
        settle(4);
        return std::exchange(steps, 0);
    };
    EXPECT_GT(after([] {}), 2);
    EXPECT_EQ(after([&] { handle->Stop(); }), 0);
    EXPECT_GT(after([&] { handle->Start(); }), 2);
    EXPECT_EQ(after([&] { host->SetActive(false); }), 0);

    host->SetActive(true);
    EXPECT_GT(after([&] { handle->Start(); }), 2);
    handle->Stop();
    // The routine has no end of its own, so once it is stopped and this handle is gone nothing may
    // keep it in the count.
    handle = nullptr;
    settle(2);
    EXPECT_EQ(engine::Routines::count(), 0) << "nothing rests for ever";
}

TEST(Utilities, aRecordComesBackFromXml) {
    auto dialog = wire::fromJson<SSvPrizeDialog>(R"({"name":"<a> & 名","cell_list":[{"prize":{"id":7,"num":-2}},{}]})");
    ASSERT_TRUE(XmlReadWrite::Save("prizes.xml", *dialog));
    EXPECT_EQ(wire::toJson(*XmlReadWrite::Load<SSvPrizeDialog>("prizes.xml")), wire::toJson(*dialog));
    EXPECT_FALSE(XmlReadWrite::Load<SSvPrizeDialog>("none.xml"));
    // A file that is missing reads as none, but one that breaks off in the middle throws.
    files::write(XmlReadWrite::pathOf("torn.xml"), "<SSvPrizeDialog><name>");
    EXPECT_THROW(XmlReadWrite::Load<SSvPrizeDialog>("torn.xml"), std::runtime_error);
    // A word, a fraction and a number past 2147483647 are refused rather than cut to something
    // that fits.
    for (std::string id : {"seven", "1.5", "99999999999"})
        EXPECT_FALSE(XmlUtil::ImportFromString<SSvPrize>("<SSvPrize><id>" + id + "</id></SSvPrize>")) << id;
}

TEST(Utilities, textsAndLines) {
    std::string path = files::dataFolder() + "/lines.txt";
    // Both kinds of line break end a line, and the break at the very end adds no empty one: the
    // lines are a, nothing and b.
    TextUtil::WriteText(path, "a\r\n\n");
    TextUtil::AppendText(path, "b\n");
    EXPECT_EQ(String::join("|", TextUtil::ReadLines(path)), "a||b");
    EXPECT_EQ(SecToStrMinutes(5400), "01:30");
    // The count starts at 0 and matches don't overlap: in aaaa the second aa begins at 2, while
    // aaa has no second one.
    EXPECT_EQ(IndexOfNth("aaaa", "aa", 1), 2);
    EXPECT_EQ(IndexOfNth("aaa", "aa", 1), -1);
}

TEST(Utilities, aThrowArrivesAndSlotsFillFromTheCentre) {
    Vec3 target = {6, 1, 8};
    Vec3 speed = InitVecFromAngle({0, 0, 0}, target, 40);
    // Nothing slows the flight sideways, so the x distance of 6 divided by the x speed is the
    // moment of arrival. By then the fall, half of 9.81 times the time squared, must have brought
    // the throw down to the target.
    float time = 6 / speed.x;
    EXPECT_LT((speed * time - Vec3(0, 9.81f * time * time / 2, 0) - target).length(), 1e-3f);
    // Turn 0 gets the middle slot 2, and the next ones take the higher and the lower side by
    // turns: 3, 1, 4, 0.
    for (int slot = 0; int turn : {4, 2, 0, 1, 3}) EXPECT_EQ(I2CenterAlignmentIdx(slot++, 5), turn);
    EXPECT_NEAR(FrontVision(*Node::Create("eye"), {0, 0, 1.5f}), .5f, 1e-5f);
    FloatLerp value(10);
    for (int i = 0; i < 200; ++i) {
        settle(1);
        value.Update(0);
    }
    EXPECT_EQ(value.val(), 0);
}

TEST(Utilities, aPathGoesRoundWhatIsInTheWay) {
    Node::Create("box")->AddComponent<BoxCollider>();
    // The line runs a little beside the middle of the box, so that one way round is shorter than
    // the other.
    Vec3 from = {.1f, 0, -5}, to = {.1f, 0, 5};
    auto walk = SimplePathFinder::Calc(from, to, .2f, .5f, 0);
    ASSERT_EQ(walk.path.size(), 11);
    for (Vec3 point : walk.path) EXPECT_GT(HorizontalDistance(point), .99f);
    EXPECT_TRUE(walk.nextPos == walk.path[1]);
    EXPECT_TRUE(SimplePathFinder::Calc({.1f, 0, 0}, to, .2f, .5f, 0).isSurrounded);
    // One unit to the side the straight way is free. The path is then empty, which doesn't mean
    // that there is none.
    EXPECT_TRUE(SimplePathFinder::Calc({1, 0, -5}, {1, 0, 5}, .2f, .5f, 0).path.empty());
    EXPECT_TRUE(SimplePathFinder::Calc(from, to, .2f, .5f, 0, 0, ~0u, "wall").nextPos == to);
}

}  // namespace

TEST(MaterialExtensions, oneAnswerHolds) {
    Material material;
    MaterialExtensions::SetEnumPropertyWithKeyword(material, "_Blend", 0, {"Add", "Mix"});
    // The second choice has to take back the keyword of the first, or Add and Mix would both hold.
    // The names come from property and choice in capitals: _Blend and Mix make _BLEND_MIX.
    MaterialExtensions::SetEnumPropertyWithKeyword(material, "_Blend", 1, {"Add", "Mix"});
    MaterialExtensions::SetTogglePropertyWithKeyword(material, "_Fog", true);
    EXPECT_EQ(material.GetFloat("_Blend"), 1);
    EXPECT_EQ(material.GetFloat("_BLEND_ADD"), 0);
    EXPECT_EQ(material.GetFloat("_BLEND_MIX"), 1);
    EXPECT_EQ(material.GetFloat("_FOG_ON"), 1);
}
