// How likely the scout finds players of each rarity.
#include "api/Scout.h"
#include "engine/ui/Kit.h"
#include "model/open/HumanResource.h"
#include "shell/scene/Screen.h"
#include "widgets/Marks.h"

namespace Palvo::Scenes::ScoutLevel {
namespace {

// Shows a window with a row for each rarity, the rarest on top, and lights pips in it by how
// likely that rarity is. Show first gives the rows their stars and then sets their levels from the
// builder's mExpects. Both steps count backwards from kRarities, so row 0 has 5 stars and rarity 1
// is in row 4.
constexpr int kRarities = 5;
constexpr int kPips = 5;  // the lights beside the stars of a rarity: the more are lit, the likelier it is
constexpr Color kColors[kPips] = {
    Color::hex(0xFBFF4C), Color::hex(0xFFD800), Color::hex(0xFF8200), Color::hex(0xFF5E39), Color::hex(0xFF4C90)};
constexpr Color kColorNone = Color::hex(0x747474);

struct RaritySet : Component, OwnLook {
    ELEMENT(Marks, mStars);
    ELEMENT(Image[kPips], mImgs);

    void Dress() override;

    // Pip i is lit if i < level: level 3 colours the first three and greys the last two. A level
    // of 0 or less greys all of them and one above kPips lights all, so the level needs no range
    // check.
    void SetLevel(int level) {
        for (int i = 0; i < kPips; ++i) mImgs[i]->SetColor(i < level ? kColors[i] : kColorNone);
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("scout_lv_title"));
    ELEMENT(Label, mRarityTxt, text("scout_lv_rarity_lbl"), note, span(.5f));
    ELEMENT(Label, mAbilityTxt, text("scout_lv_ability_lbl"), note, span(.5f));
    ELEMENT(RaritySet[kRarities], mRaritySets, span(1));  // the rarest first
    ELEMENT(Button, mOkBtn, text("scout_lv_close_btn_txt"), filled);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        for (int i = 0; i < kRarities; ++i) mView->mRaritySets[i]->mStars->Set("star", {kRarities - i, palette::kGold});
        // An entry with a rarity outside 1 to 5 is skipped, for it would index past the rows.
        for (auto& expect : mBuilder->mExpects)
            if (expect->rarity >= 1 && expect->rarity <= kRarities)
                mView->mRaritySets[kRarities - expect->rarity]->SetLevel(expect->value);
        mView->mOkBtn->onClick = bind(this, &Scene::Close);
    }
};

// ---- Looks

void RaritySet::Dress() {
    using namespace engine::kit;
    row(plate(node(), kNavy), {.x = 20, .y = 14}, 8);
    put(node(), mStars);
    room(node(), {.width = 1, .growX = 1});
    room(*mStars.node(), {.width = 200, .height = 40, .growX = 1});
    for (auto& pip : mImgs) {
        put(node(), pip);
        // A rarity without an entry in mExpects keeps this colour, as SetLevel isn't called for
        // it.
        plate(*pip.node(), kColorNone, 8);
        sized(pip, 56, 34);
    }
}

SCREEN("Prefabs/HumanResources/win_scout_level")

}  // namespace
}  // namespace Palvo::Scenes::ScoutLevel
