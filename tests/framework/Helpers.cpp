/*
 * Checks small helpers that have little to do with each other: hashes and dates, the layer log,
 * picking by touch, views made later, and assets and scenes from bundles. The later ones are
 * asynchronous, so the tests ask first, then let settle run the loop, and look at the result or
 * the callback after that.
 */
#include "engine/space/Camera.h"
#include "engine/space/Model.h"
#include "engine/space/Physics.h"
#include "engine/ui.h"
#include "engine/ui/Canvas.h"
#include "framework/ab/Assets.h"
#include "framework/scene/Diagnostics.h"
#include "framework/text/TimeText.h"
#include "framework/touch/Picking.h"
#include "framework/ui/CreateAsync.h"
#include "tests/Hand.h"
#include "tests/Log.h"
#include "tests/Server.h"

#include <gtest/gtest.h>

namespace {

using namespace RORUR;

TEST(Helpers, hashesAndDates) {
    // Starts from 5381 and takes hash * 33 + unit: 5381 * 33 + 97 = 177670, and 177670 * 33 + 98 =
    // 5863208.
    EXPECT_EQ(Scene::calcHash(String("ab")), 5863208u);
    // Counted in UTF-16 units, so one emoji goes in as two surrogates.
    EXPECT_EQ(Scene::calcHash(String("😀")), (5381u * 33 + 0xD83D) * 33 + 0xDE00);
    // A number is hashed by its bytes from the lowest up: 0x61 is "a" and 0x64 is "d".
    EXPECT_EQ(Scene::calcHash(0x64636261u), Scene::calcHash(String("abcd")));
    EXPECT_EQ(Common::Time::ConvertDateTimeString(0, "HH:mm"), "");
    // One minute after the epoch, told in a zone nine hours ahead of UTC. Zero stands for no date
    // and gives an empty text.
    EXPECT_EQ(Common::Time::ConvertDateTimeString(60'000, "HH:mm"), "09:01");
}

TEST(Helpers, aLayerBelowZeroTellsTheLastFiveChanges) {
    for (int layer = 1; layer <= 6; ++layer) Scene::LogCash::LayerAdd(layer, "up");
    Scene::LogCash::LayerDec(0, "down");
    EXPECT_EQ(takeComplaints(), "");
    Scene::LogCash::LayerDec(-1, "down");
    // Six layers were added and five are kept, so the list begins with 2.
    EXPECT_NE(takeComplaints().find("加算 : <color=red>2, up;  3, up;"), std::string::npos);
}

TEST(Helpers, aFingerSelectsTheNearestCollider) {
    EXPECT_FALSE(DaskExtensions::DaskExt::GetMainCam());
    Node::Create("eye")->AddComponent<Camera>();
    Camera& camera = *DaskExtensions::DaskExt::GetMainCam();
    Node* near = Node::Create("near");
    Node* far = Node::Create("far");
    near->SetPosition({0, 0, 5});
    far->SetPosition({0, 0, 9});
    for (Node* node : {near, far}) node->AddComponent<BoxCollider>();
    EXPECT_TRUE(RORUR::Touch::IsSelected(Canvas::screen() * .5f, *near, camera));
    // Both boxes lie on the line through the middle of the screen, at depths 5 and 9. The nearer
    // one hides the other.
    EXPECT_FALSE(RORUR::Touch::IsSelected(Canvas::screen() * .5f, *far, camera));
    EXPECT_FALSE(RORUR::Touch::IsSelected({0, 0}, *near, camera));
}

struct LateView : Component {
    ELEMENT(Label, mTxt, say("late"));
};

TEST(Helpers, aViewComesLaterUnlessItsRootHasGone) {
    // Static, so that the callback can write to it without capturing anything.
    static std::string told;
    for (bool stays : {true, false}) {
        Node* root = Node::Create("root");
        Ui::CreateAsync<LateView>([](LateView* view) { told += view ? "made " : "none "; }, "Tests/late", {.root = root});
        // Gone before the view is made. The callback still comes, with null, so whoever waits for
        // it isn't left hanging.
        if (!stays) root->DestroyNow();
        settle(2);
    }
    EXPECT_EQ(told, "made none ");
}

TEST(Helpers, assetsAndScenesComeOnlyFromWhatIsLoaded) {
    openBundles();
    auto entry = Ab::Manager::GetData("ch_bdy_1000000.prefab");
    // Asked before the bundle is loaded. Loading it afterwards doesn't help this request: it ends
    // as done, but without an asset.
    auto early = Ab::LoadAssetAsync<engine::Model>(entry);
    EXPECT_FALSE(Ab::LoadAllAssets<engine::Model>(entry));
    EXPECT_FALSE(Ab::LoadSceneAsync(entry, Ab::LoadSceneMode::Single));
    Ab::Manager::Load(entry);
    settle();
    EXPECT_TRUE(early->isDone);
    EXPECT_FALSE(early->asset);

    // A handle turns false when its node is destroyed, which tells below which scene has gone.
    Handle<Node> old = Node::Create("old");
    Handle<Node> added = Ab::LoadScene(entry, Ab::LoadSceneMode::Additive);
    EXPECT_EQ(added->name(), "ch_bdy_1000000");
    Ab::UnloadSceneAsync(entry);
    settle(3);
    EXPECT_TRUE(old && !added);

    auto all = Ab::LoadAllAssetsAsync<engine::Model>(entry);
    auto alone = Ab::LoadSceneAsync(entry, Ab::LoadSceneMode::Single);
    // Both requests were made while the bundle was loaded, so they still have to deliver after it
    // is unloaded.
    Ab::Manager::UnloadAll();
    settle(3);
    EXPECT_EQ(all->asset.size(), 1);
    EXPECT_TRUE(alone->asset && !old);
}

}  // namespace
