/*
 * Checks icons for items, tactics, positions and prizes through what they show: the caption's text
 * and height, a colour, or the record that an icon was given. Sizes and colours are read without
 * letting a frame pass, whereas the tactic icon needs frames to move on.
 */
#include "widgets/Icons.h"

#include "api/GameDef.h"
#include "api/MasterCoach.h"
#include "api/Prize.h"
#include "engine/ui.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Palette.h"
#include "model/ClWearData.h"
#include "tests/Hand.h"
#include "tests/model/GameData.h"
#include "widgets/IconPos.h"
#include "widgets/ItemIcon.h"
#include "widgets/PrizeCell.h"

#include <gtest/gtest.h>

using PALVO::Server::Define::GameDef;

namespace {

struct View : Component {
    ELEMENT(ItemIcon, mItem);
    ELEMENT(TacticIcon, mTactic);
};

}  // namespace

TEST(Icons, countWhatCanBeCounted) {
    auto& item = *CreateFromTemplate<View>("view", Look::Page)->mItem;
    using Format = ItemIcon::NumFormatType;
    // AutoPrefix depends on the type: items get an x, coins only the number, emblems nothing. With
    // mEnoughNum false the text is wrapped in red.
    const struct {
        int type;
        Format format;
        bool enough;
        const char* shown;
    } cases[] = {
        {GameDef::PRIZE_TYPE_ITEM, Format::AutoPrefix, true, "x12,345"},
        {GameDef::PRIZE_TYPE_ITEM, Format::None, true, "12,345"},
        {GameDef::PRIZE_TYPE_ITEM, Format::NoDisp, true, ""},
        {GameDef::PRIZE_TYPE_COIN, Format::AutoPrefix, true, "12,345"},
        {GameDef::PRIZE_TYPE_EMBLEM, Format::AutoPrefix, true, ""},
        {GameDef::PRIZE_TYPE_ITEM, Format::AutoPrefix, false, "<color=#ff0000>x12,345</color>"},
    };

    for (auto& c : cases) {
        item.UpdateContents({.mType = c.type, .mId = 1, .mNum = 12345, .mEnoughNum = c.enough, .mFormatType = c.format});
        EXPECT_EQ(shown("mItem"), c.shown);
    }
}

TEST(Icons, letTheirCaptionsGrowWithThemAtOnce) {
    auto& item = *CreateFromTemplate<View>("view", Look::Page)->mItem;
    item.UpdateContents({.mType = GameDef::PRIZE_TYPE_ITEM, .mId = 1, .mNum = 12345});
    // There is no settle between resizing and measuring: the caption has to follow within the
    // call.
    auto captionHeightAt = [&](float side) {
        item.node().SetSize({side, side});
        return item.node().Find("mNumTxt")->boundsIn(item.node()).height;
    };

    float usual = captionHeightAt(100);
    EXPECT_FLOAT_EQ(captionHeightAt(200), 2 * usual);
    // Captions grow with the side from 100 upwards but don't shrink below it: 200 doubles the
    // height, 60 leaves it as at 100.
    EXPECT_FLOAT_EQ(captionHeightAt(60), usual);
}

TEST(Icons, ofPositionsKeepTheColourThatTheyGotBeforeTheyWereSeen) {
    Node* node = Node::Create("position", nullptr, Node::kInactive);
    auto& position = *node->AddComponent<Palvo::Scenes::Shared::IconPos>();
    // The node is still inactive here; activating it afterwards must not reset the colour.
    position.SetPosID(GameDef::POS_ID_MF);
    node->SetActive(true);
    EXPECT_EQ(position.color(), palette::kNight);
}

TEST(Icons, giveTwoWearsOfAKindTheirOwnRecords) {
    useWholeMaster();
    using namespace Palvo::Scenes::Shared;
    auto prize = [](int type, int id) {
        auto cell = New<Palvo::HttpRequest::SSvPrizeDialogCell>();
        cell->prize = New<Palvo::HttpRequest::SSvPrize>();
        cell->prize->type = type;
        cell->prize->id = id;
        return cell;
    };

    PrizeCells prizes = {prize(GameDef::PRIZE_TYPE_WEAR, 22), prize(GameDef::PRIZE_TYPE_ITEM, 22),
        prize(GameDef::PRIZE_TYPE_WEAR, 11), prize(GameDef::PRIZE_TYPE_WEAR, 22), prize(GameDef::PRIZE_TYPE_WEAR, 22)};

    // Each wear prize takes the first record of its kind that isn't taken yet: 22 gets 2, 11 gets
    // 1, the next 22 gets 3, and the last finds none. The item has no record either, though its id
    // is 22 as well.
    std::string records;
    for (auto& icon : IconsOf(prizes, Array<Array<int64_t>>{{1, 11, 0, 1}, {2, 22, 0, 1}, {3, 22, 4, 1}}))
        records += icon.mWearData ? std::to_string(icon.mWearData->uniqId) : "-";
    EXPECT_EQ(records, "2-13-");
}

TEST(Icons, showOneTacticAfterTheOther) {
    auto& icon = *CreateFromTemplate<View>("view", Look::Page)->mTactic;
    Array<Ref<TacticIcon::Tactics>> all(0);
    for (int i = 0; i < 3; ++i) {
        all.add(New<TacticIcon::Tactics>());
        all[i]->id = TacticIcon::Balance + i;
        all[i]->grade = i + 1;
    }

    std::string seen;
    icon.UpdateIcon(all);
    // Four looks at three tactics, 120 frames apart, so the fourth shows the first again.
    for (int i = 0; i < 4; ++i) {
        seen += shown("mTactic") + " ";
        settle(120);
    }
    EXPECT_EQ(seen, "Lv.1 Lv.2 Lv.3 Lv.1 ");

    // An empty array hides the icon.
    icon.UpdateIcon(Array<Ref<TacticIcon::Tactics>>(0));
    EXPECT_FALSE(icon.node().active());
}
