/*
 * Opens a menu for a card and checks how tall it becomes and who gets the back key.
 */
#include "widgets/ContextMenu.h"

#include "engine/ui.h"
#include "tests/Hand.h"

#include <gtest/gtest.h>

namespace {

struct View : Component {
    ELEMENT(Button, mCard, say("card"));
    ELEMENT(Palvo::Scenes::Shared::ContextMenu, mMenu);
};

}  // namespace

TEST(ContextMenu, isAsTallAsItsEntriesEachTime) {
    using Entries = Array<Palvo::Scenes::Shared::ContextMenu::Entry>;
    auto& view = *CreateFromTemplate<View>("view", Look::Page);
    settle();
    // Shows the same menu again without closing it, so an entry left over from the call with two
    // would make the last height too big.
    auto heightWith = [&](const Entries& entries) {
        view.mMenu->Show(*view.mCard.node(), entries);
        settle();
        return view.mMenu->node().rect().height;
    };
    float one = heightWith({{"a"}});
    float two = heightWith({{"a"}, {"b"}});
    EXPECT_GT(two, one);
    EXPECT_EQ(heightWith({{"a"}}), one);
}

TEST(ContextMenu, goesByTheBackKeyBeforeThePageDoes) {
    struct Page : RORUR::Scene::IBackKey {
        void OnBackKey() override { ++left; }
        int left = 0;
    } page;
    RORUR::Scene::BackKey::Mount(&page);
    Node::Create("key")->AddComponent<RORUR::Scene::BackKey>();
    auto& view = *CreateFromTemplate<View>("view", Look::Page);
    view.mMenu->Show(*view.mCard.node(), {{"a"}});

    // The first press closes the menu and leaves the page at 0; the second finds no menu and
    // reaches the page, which makes it 1.
    for (int left : {0, 1}) {
        RORUR::Scene::BackKey::Entry();
        settle();
        EXPECT_FALSE(view.mMenu->IsOpened());
        EXPECT_EQ(page.left, left);
    }
    // The page lives on this function's stack, so its pointer must be withdrawn before the
    // function ends.
    RORUR::Scene::BackKey::Unmount(&page);
}
