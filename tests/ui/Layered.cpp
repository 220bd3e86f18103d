/*
 * Builds small layered clips from JSON text, plays them at chosen times and compares what comes
 * out as short strings. Most clips pass through layer() and still(), which write parts of the
 * JSON, then clipOf(), which completes and parses it, and picturesOf(), which plays the clip once
 * and lists its quads. Curves are evaluated on their own, and a component on a node is stepped
 * through the engine's loop to check timing and callbacks.
 */
#include "ui/layered/XguiAECtrl.h"

#include "api/Layered.h"
#include "common/RecordJson.h"
#include "engine/Format.h"
#include "engine/Loop.h"
#include "engine/Node.h"

#include <gtest/gtest.h>

using namespace RUZoro3;

namespace {

// A composition of 200 x 100 with a picture of 20 x 10, and whatever else a test says.
Ref<SourceClip> clipOf(const std::string& layers, const std::string& others = "") {
    // The layers go into the first composition, index 0. The others follow it inside the same
    // array, so they must begin with a comma.
    std::string json =
        R"({"compositions":[{"name":"main","width":200,"height":100,"duration":2,"frameRate":10,"layers":[)" + layers + "]}" +
        others +
        R"(],"footages":[{"name":"dot","itemFlags":16,"width":20,"height":10,"color":16777215,"files":[{"u1":1,"v0":1}]},)"
        R"({"name":"film","itemFlags":16,"width":20,"height":10,"color":16744448,"frameRate":10,"files":[{"v0":0},{"v0":0.1},{"v0":0.2}]}]})";
    // The helpers write single quotes for legibility, and all of them become double quotes here,
    // so no name or value may contain an apostrophe.
    for (size_t at = 0; (at = json.find('\'', at)) != json.npos;) json[at] = '"';
    return wire::fromJson<SourceClip>(json);
}

// What a test adds comes after the defaults and may repeat a key: 'duration':0.5 then stands
// behind 'duration':9, and the tests count on the later one winning.
std::string layer(const std::string& more) {
    return "{'layerFlags':1,'sourceType':2,'parentIndex':-1,'duration':9,'stretchTime':1" + (more.empty() ? "" : "," + more) +
           "}";
}

// A curve with a single key has the same value at all times.
std::string still(const char* name, float value) {
    return "'" + std::string(name) + "':{'keys':[{'value':" + std::to_string(value) + "}]}";
}

// Where the upper left corners of all pictures lie, and how they are seen, the hindmost first.
std::string picturesOf(const SourceClip& clip, float time, Color color = {}) {
    // A fresh engine for each call, so no quads of an earlier case are left in the list.
    PlayEngine engine;
    engine.PlayUpdate(clip, Matrix(), color, time, BlendingMode::Normal);
    std::string all;
    for (auto& q : engine.Vertices())
        all += Format::text("{0:0.#},{1:0.#} {2:0.##}{3} ", q.corners[0].x, q.corners[0].y, q.color.a, q.adds ? "+" : "").view();
    return all;
}

}  // namespace

// A span includes its start and excludes its end, also when it runs backwards: inPoint 2 with
// duration -1 is seen at 1 but not at 2. In the turned case the corner 0,0 plus the anchor gives
// -10,-5, doubled in x -20,-5, turned 5,-20, and moved by 100 it is 105,-20.
TEST(Layered, flattensItsLayers) {
    const struct {
        std::string layers;
        float time;
        const char* seen;
    } cases[] = {
        {layer(still("positionX", 5)) + "," + layer(still("positionX", 7)), 0, "7,0 1 5,0 1 "},
        {layer("'inPoint':1," + still("positionX", 5)), .9f, ""},
        {layer("'inPoint':1," + still("positionX", 5)), 1, "5,0 1 "},
        {layer("'inPoint':2,'duration':-1"), 1, "0,0 1 "},
        {layer("'inPoint':2,'duration':-1"), 2, ""},
        {layer(still("opacity", .003f)), 0, ""},
        {layer("'blendingMode':9," + still("opacity", .5f)), 0, "0,0 0.5+ "},
        // Turned by a quarter, twice as large, about its own middle.
        {layer(still("positionX", 100) + "," + still("rotateZ", 1.5707964f) + "," + still("scaleX", 2) + "," +
               still("anchorX", -10) + "," + still("anchorY", -5)),
            0, "105,-20 1 "},
        // What it follows is never drawn itself, and only moves it.
        {layer("'parentIndex':1," + still("positionX", 3)) + "," +
                layer("'layerFlags':65537," + still("positionX", 40) + "," + still("opacity", .5f)),
            0, "43,0 1 "},
        {layer("'sourceType':1,'sourceIndex':1,'blendingMode':9,'offsetTime':1," + still("positionX", 50) + "," +
               still("opacity", .5f)),
            0, "51,0 0.25+ "},
        {layer("'sourceType':1,'sourceIndex':9") + "," + layer("'sourceIndex':9") + "," + layer("'layerType':1"), 0, ""},
    };

    // Seen through the layer with offsetTime 1, this plays at time 1 when the outer clip is at 0.
    // The first layer is over by then. The second lies at 50 + 1 with an opacity of .5 * .5, and
    // takes the adding from the layer outside, which gives 51,0 0.25+.
    std::string inner = ",{'layers':[" + layer("'duration':0.5") + "," +
                        layer("'inPoint':1," + still("positionX", 1) + "," + still("opacity", .5f)) + "]}";
    for (auto& c : cases) EXPECT_EQ(picturesOf(*clipOf(c.layers, inner), c.time), c.seen) << &c - cases;

    auto itself = clipOf(layer("'sourceType':1"));
    EXPECT_EQ(picturesOf(*itself, 0), "") << "one that lies in itself ends somewhere";

    PlayEngine engine;
    auto film = clipOf(layer("'sourceIndex':1"));
    // Three pictures at 10 a second: .25 falls into the third, whose v is .2, and .35 is past the
    // end and begins again with the first.
    for (auto [time, frame] : {std::pair(.05f, 0.f), {.25f, .2f}, {.35f, 0}}) {
        engine.PlayUpdate(*film, Matrix(), {1, .5f, 1, .5f}, time, BlendingMode::Normal);
        EXPECT_EQ(engine.Vertices()[0].uv[0].y, frame) << time;
    }
    // The green passed in, .5, is multiplied by that of the film's own colour, about .5 as well.
    EXPECT_NEAR(engine.Vertices()[0].color.g, .25f, .01f);
}

TEST(Layered, followsCurvesThroughTheirSlopes) {
    // At time 2, halfway between 10 and 20, the slope of 4 over 2 seconds adds 4 * 2 / 8 = 1 to
    // the mean of 15. Two keys at time 3 make a jump: the earlier one counts at 3 itself, the
    // later one just after. Outside the keys the nearest value holds.
    auto curve = wire::fromJson<AnimCurve>(
        R"({"keys":[{"time":1,"value":10,"rslope":4},{"time":3,"value":20,"lslope":0},{"time":3,"value":50},{"time":4,"value":60}]})");
    for (auto [time, value] : {std::pair(0., 10.), {2., 16.}, {3., 20.}, {3.0001, 50.}, {3.5, 55.}, {9., 60.}})
        EXPECT_NEAR(AnimCurveEval(curve.get(), time, 0), value, .01) << time;
    EXPECT_EQ(AnimCurveEval(nullptr, 1, 7), 7);
}

TEST(Layered, playsItsPartsToTheirEnds) {
    auto* image = Node::Create("image")->AddComponent<XguiAECtrl>();
    image->SetSourceClip(clipOf(layer("'name':'ball'")));
    // Parts that aren't listed, such as LOOP and END, play the whole clip.
    image->m_AnimeParam = {{XguiAECtrl::START, .5f, 1, false}, {XguiAECtrl::START_SUB, 0, .2f, false}};

    std::string seen;
    auto run = [&](XguiAECtrl::AmimeType part, int frames) {
        seen = "";
        image->PlayAnimation(part, bind(image, [&] { seen += "end "; }));
        for (int i = 0; i < frames; ++i) {
            engine::Loop::frame(.25f);
            seen += Format::text("{0:0.##} ", image->playTime()).view();
        }
        return seen;
    };

    // The first step goes from .5 to .75. The end is told in the frame after the last value was
    // reached, and the time then stays there.
    EXPECT_EQ(run(XguiAECtrl::START, 5), "0.75 1 end 1 1 1 ");
    EXPECT_EQ(run(XguiAECtrl::LOOP, 9), "0.25 0.5 0.75 1 1.25 1.5 1.75 0 0.25 ") << "it goes back before its last frame is over";
    // The clip lasts 2 seconds at 10 frames a second, so its last frame begins at 1.9, and a part
    // that doesn't repeat stops there.
    EXPECT_EQ(run(XguiAECtrl::END, 9), "0.25 0.5 0.75 1 1.25 1.5 1.75 1.9 end 1.9 ");

    image->playSpeed = -1;
    image->playLoop = true;
    image->SetPlayTime(.1f);
    engine::Loop::frame(.25f);
    // Going backwards past 0 lands on the last frame, 1.9, and not on 1.85, which is what .1 - .25
    // would give if the rest were carried over.
    EXPECT_NEAR(image->playTime(), 1.9f, .001f);

    image->PlayAnimation(XguiAECtrl::END, bind(image, [&] { seen = "forced"; }));
    image->ForceEnd();
    for (int i = 0; i < 3; ++i) engine::Loop::frame(.25f);
    EXPECT_EQ(seen, "forced");

    // Changes stay with the image that was asked.
    EXPECT_TRUE(image->SetLayerVisible("ball", false));
    EXPECT_FALSE(image->SetLayerFootage("ball", "nothing"));
    EXPECT_TRUE(image->SetLayerFootage("ball", "film"));
    // The clip that was handed in keeps its flags although the ball is now hidden.
    EXPECT_EQ(image->sourceClip()->compositions[0]->layers[0]->layerFlags, 1);
}
