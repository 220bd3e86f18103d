/*
 * Opens the sort window for eight lists in three language settings and expects flaws() to report
 * nothing, neither for the window itself nor for the pages behind its buttons. Each state is kept
 * as a picture named after kind, mode and language, and "back" closes the window before the next
 * list.
 */
#include "model/open/SortWindow.h"

#include "api/Grow.h"
#include "framework/Localize.h"
#include "tests/Screens.h"

#include <gtest/gtest.h>

using namespace Palvo;
using namespace Palvo::Scenes;

namespace {

Ref<SortWindow::Builder> windowFor(SortedList list) {
    auto builder = New<SortWindow::Builder>();
    builder->mList = list;
    return builder;
}

TEST(SortWindow, IsCleanForEveryListInEveryLanguage) {
    const SortedList lists[] = {SortFilter::Mode::PlayerList, SortFilter::Mode::Org_Reserve, SortFilter::Mode::SkillInheritance,
                                SortFilterManager::Mode::PlayerList, SortFilterSkill::Mode::PlayerList, SortFilterWear::Mode::WearList,
                                SortFilterFriend::Mode::FriendFollowList, SortFilterRoomMatch::Mode::RoomTop};
    for (int language : {0, 1, 3}) {
        // Zero sets nothing and keeps the language already active, so it has to come first.
        if (language) Base::Localize::Manager::SetLanguage(language);
        for (auto list : lists) {
            open(windowFor(list));
            std::string name = "sort-" + std::to_string(list.kind) + "-" + std::to_string(list.mode) + "-" + std::to_string(language);
            EXPECT_EQ(flaws(), "") << name;
            picture(name);
            press("mBtns", 1);
            // The pages' buttons begin at index 2; the first one without text ends the loop.
            for (int page = 0; page < 4 && shown("mBtns", 2 + page) != ""; ++page) {
                press("mBtns", 2 + page);
                EXPECT_EQ(flaws(), "") << name << " " << page;
                picture(name + "-" + std::to_string(page));
            }
            press("back");
        }
    }
}

}  // namespace
