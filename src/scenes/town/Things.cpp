/*
 * Fills the cells of a grid of things for the town, and the panel that describes one of them. An
 * item with a build is already in place and has a remaining life; one without lies in stock with a
 * count, and an id of 0 is the free place where one can be added. Fill() sets up a cell by these
 * cases, and UpdateView() shows or fades the panel and remembers its item. The Dress() methods
 * arrange the parts and also let them catch the taps.
 */
#include "scenes/town/Things.h"

#include "engine/ui/Kit.h"
#include "ui/EventListener.h"
#include "ui/Moves.h"

namespace Palvo::Scenes::Town {

using namespace engine::kit;

void ThingGrid::Fill(ThingCell& cell, const Item& item) {
    auto& build = item->build;
    cell.mAdditionButton->SetActive(item->id == 0);
    cell.mAdditionButton->onClick = mOnAddition;
    cell.mIcon->SetActive(item->id != 0);
    cell.mUseAutoSet->SetActive(build && build->auto_flag == 1);

    // The free place stays empty here, since no thing has its id.
    cell.mRemain->SetText(build ? T("town_equipment_life", build->rest_life) : ThingOf(mType, item->id).name);
    if (item->id == 0) return;

    // A placed thing gets no caption, since its remaining life stands below; one in stock shows
    // its count, such as ×3.
    cell.mIcon->UpdateContents(
        KindOf(mType).icon(item->id), build ? kNoCaption : Format::text("×{0}", item->stock), item->hasComboMark);
    cell.mIcon->mOnClick = cell.mOnClick;
    EventListener::Get(*cell.mRemain.node()).mOnClick = cell.mOnClick;  // the words below the icon can be tapped, too
    if (build) cell.mIcon->SetLongPress(bind(this, [this, item] { OpenDetail(item); }));
}

void ThingGrid::OpenDetail(const Item& item) const {
    auto detail = With<EquipmentDetail::Builder>(mModel, mType);
    detail->mId = item->id;
    detail->mBuild = item->build;
    detail->mHasComboMark = item->hasComboMark;
    detail->AddScene();
}

void EqDetail::UpdateView(Type type, const Ref<ThingItem>& item) {
    // Leaves mShown as it is, so the same item coming back after an empty selection does not count
    // as another one.
    if (!item) return DaskExtensions::AlphaOut(node());
    // Must be compared before mShown is overwritten. Showing the same item again renews its texts
    // but does not fade the values in anew.
    bool isAnother = item != mShown;
    mShown = item;

    Thing thing = ThingOf(type, item->id);

    // What stands in the stadium tells how long it stays. Equipment of the clubhouse always tells its whole life.
    int life = item->build && type == Type::Stadium ? item->build->rest_life : thing.life;
    mIcon->UpdateContents(KindOf(type).icon(item->id), kNoCaption, item->hasComboMark);
    mEqNameTXt->SetText(thing.name);
    mCostTxt->SetText(T("eq_add_detail_cost", thing.cost));
    // In the order of mTitles and mValues, which must not have more than these three lines.
    std::pair<String, String> facts[] = {{T("eq_add_detail_setup_fee_ttl"), LocalizedNumberFormat(thing.coin)},
        {T("eq_detail_effect"), thing.effect}, {T("eq_add_detail_consume_time_ttl"), T("eq_add_detail_consume_time_val", life)}};
    for (int i = 0; i < mTitles.size(); ++i) {
        mTitles[i]->SetText(facts[i].first);
        mValues[i]->SetText(facts[i].second);
        if (isAnother) DaskExtensions::AlphaIn01(*mValues[i].node());
    }
    DaskExtensions::AlphaIn(node());
}

// ---- Looks

void ThingCell::Dress() {
    room(plate(node(), kPanel), {.width = 1, .height = 178, .growX = 1});
    dock(*mIcon.node(), {.5f, 1}, {0, -8}, {128, 128});
    dock(*mRemain.node(), {.5f, 0}, {0, 6}, {146, 34});
    say(mRemain, 22, kInk);
    // Needed for the tap that Fill() puts on these words.
    mRemain->SetCatchesRays(true);
    put(*mIcon.node(), mUseAutoSet);
    put(row(plate(*mUseAutoSet.node(), kNavy, 8), {.x = 8, .y = 2}), mUseAutoSetTxt);
    dock(*mUseAutoSet.node(), {1, 1}, {-4, -4});
    say(mUseAutoSetTxt, 18, kGoodOnDark);

    // The place of the next one, as large as those that are there.
    mAdditionButton.node()->Fill();
    paint(*mAdditionButton.node(), kNavy, {.radius = kRound, .border = 2, .borderColor = kSoft});
    mAdditionButton->label()->SetColor(kWhite);
}

void EqDetail::Dress() {
    // Takes the panel out of its parent's layout, so that it lies over its neighbours and does not
    // push them aside.
    node().GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    row(plate(node(), kWhite), {.x = 20, .y = 12}, 20).Fill();
    node().GetComponent<Image>()->SetCatchesRays(true);  // nobody taps what it covers

    Node& picture = box(node());
    put(column(picture, {}, 8, kCenter), mIcon, mCostTxt);
    sized(mIcon, 150, 150);
    say(mCostTxt, 24, kInk);

    Node& facts = box(node());
    put(column(facts, {}, 6, kLeft), mEqNameTXt);
    // Lets the facts take the width that the picture leaves.
    room(facts, {.width = 1, .growX = 1});
    say(mEqNameTXt, 34, kInk, kLeft);
    for (int i = 0; i < mTitles.size(); ++i) {
        Node& line = plate(box(facts), kPanel, 8);
        put(row(line, {.x = 12, .y = 5}), mTitles[i], mValues[i]);
        say(mTitles[i], 22, kFaint, kLeft);
        say(mValues[i], 26, kInk, kRight);
        room(*mValues[i].node(), {.width = 1, .height = 36, .growX = 1});
    }
}

}  // namespace Palvo::Scenes::Town
