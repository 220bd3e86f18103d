/*
 * Leads the user through the editing of a photo player, one step at a time. UpdateContents sets
 * the step and refills the list: Chosen finds the present value, Choices builds the entries, and
 * Fill shows them and hands the matching one to Choose, which a tap on a cell calls too. Choose
 * writes a look straight to the character, while region and country are kept in the view. Init has
 * to run before UpdateContents, since it sets the character, the large picture and the starting
 * body that the other methods read.
 */
#include "scenes/photo/AppearanceView.h"

#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/MasterClub.h"
#include "api/MasterMisc.h"
#include "chara3d/PhotoHead.h"
#include "engine/ui/Kit.h"
#include "model/BaseData.h"
#include "model/ext/Clubs.h"
#include "model/features/RorizIrodiModel.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"

namespace Palvo::Scenes::Appearance {
namespace {

using namespace engine::kit;
using PALVO::Server::Define::GameDef;
using Setting = RorizIrodi::RorizIrodiChara::Setting;
using Model = RorizIrodiModel;

constexpr int kMostTone = 5;  // the sliders go from -5 to 5

// One row for each AppearanceView::State, in their order. Region and country are no part of the player's looks.
constexpr struct {
    const char* title;
    // Null makes Chosen and Choose work with mRegion and mCountry instead of the character's
    // looks.
    int Setting::*part;
} kSteps[] = {
    {"appearance_select_skin_color", &Setting::SkinColor},
    {"appearance_select_hair", &Setting::HairID},
    {"appearance_select_hair_color", &Setting::HairColor},
    {"appearance_select_accessory", &Setting::AcceID},
    {"appearance_select_region", nullptr},
    {"appearance_select_country", nullptr},
};

// The place in this table serves as the id of the region's choice and also numbers its picture:
// place 0 shows icon_ph_region1.png. A new order therefore needs the pictures renumbered.
constexpr struct {
    const char* name;
    int area, second = -1;  // areas of the master data; one region joins two of them
} kRegions[] = {
    {"game_def_country_area_europe", GameDef::COUNTRY_AREA_EUROPE},
    {"game_def_country_area_africa", GameDef::COUNTRY_AREA_AFRICA},
    {"game_def_country_area_north_middle_america", GameDef::COUNTRY_AREA_NORTH_MIDDLE_AMERICA},
    {"game_def_country_area_south_america", GameDef::COUNTRY_AREA_SOUTH_AMERICA},
    {"game_def_country_area_asia_oceania", GameDef::COUNTRY_AREA_ASIA, GameDef::COUNTRY_AREA_OCEANIA},
};

// The place in kRegions to which a country belongs; the first one if it has no region.
int CountryToIndex(int country) {
    auto row = BaseData::Country().get(country);
    if (!row) return 0;
    // For example, a country of the Oceania area matches the second area of the last row and gives
    // 4.
    for (int i = 0; i < int(std::size(kRegions)); ++i)
        if (row->country_area == kRegions[i].area || row->country_area == kRegions[i].second) return i;
    return 0;
}

}  // namespace

void AppearanceView::Init(RorizIrodi::RorizIrodiChara& chara, RawImage& largePicture, bool canChangeSex) {
    mChara = &chara;
    mLargePicture = &largePicture;
    mCanChangeSex = canChangeSex;
    mBody = chara.Looks().BodyID;
    mInitHairId = chara.Looks().HairID;
    mSwitch->mOnChosen = bind(this, &AppearanceView::OnSideChosen);
    mSliderView->Init(kMostTone, bind(this, [this](const SkinSliderView::Tone& tone) { mChara->SetTone(tone); }));
    // The sliders start from the tone of the head that the character wears, so he must have one by
    // now.
    mSliderView->Set(chara.Looks().RorizIrodiHead->tone());
    mResetButton->onClick = bind(this, [this] { mSliderView->Reset(); });
}

// `state` is also the row in kSteps. It has to be stored first, because ShowSide and Refresh read
// mState.
void AppearanceView::UpdateContents(State state, int ownCountry) {
    mState = state;
    mCountry = ownCountry;
    if (state == Region) mRegion = CountryToIndex(ownCountry);  // the country step lists the countries of this region
    mTitleText->SetText(T(kSteps[state].title));
    mSwitches->SetActive(state == Skin || state == SexAndHair);
    // Only the choice between the sexes can be locked; the skin step needs the switch to reach its
    // sliders.
    mSwitch->SetEnable(state == Skin || mCanChangeSex);
    if (state == Skin) mSwitch->SetTexts(T("appearance_skin_color"), T("appearance_skin_detail"));
    else mSwitch->SetTexts(T("appearance_sex_male"), T("appearance_sex_female"));

    // The skin step opens on side 0, its colours; the sex step opens on the side of the present
    // body.
    bool isRight = state == SexAndHair && mBody == Model::kFemaleBody;
    ShowSide(isRight ? 1 : 0);
    // Refresh also applies what it marks, so merely entering a step can change the player: a hair
    // that isn't in the list is replaced by the first one there.
    Refresh();
}

// Changes only what can be seen; the body is changed in OnSideChosen.
void AppearanceView::ShowSide(int side) {
    bool showsSliders = mState == Skin && side == 1;
    mSwitch->SetSide(side);
    mList->SetActive(!showsSliders);
    mSliderView->SetActive(showsSliders);
    mResetButton->SetActive(showsSliders);
}

void AppearanceView::OnSideChosen(int side) {
    ShowSide(side);
    if (mState != SexAndHair) return;
    // mBody must be set before Fill, because Choices takes the hair list of this body.
    mBody = side ? Model::kFemaleBody : Model::kMaleBody;
    mChara->Change(&Setting::BodyID, mBody);

    // The first change keeps the hair that he came with, if the other sex has it too. Later ones take the first of the list.
    int hair = std::exchange(mInitHairId, 0);
    // Refresh wouldn't do here: it would look for the hair worn now. If he came with hair 12, the
    // first change looks for 12 and the next one for 0.
    Fill(hair);
}

Array<AppearanceView::Choice> AppearanceView::Choices() const {
    Array<Choice> all(0);
    // `count` is one past the last id: a count of 4 gives the colours 1, 2 and 3, named 01, 02 and
    // 03.
    auto addColors = [&](int count, Color (*colorOf)(int)) {
        for (int id = 1; id < count; ++id)  // number 0 is no colour
            all.add({.id = id, .name = Format::text("{0:D2}", id), .picture = {}, .color = colorOf(id)});
    };
    auto addParts = [&](const Model::Parts& parts, String (*pictureOf)(int)) {
        for (auto& part : parts) all.add({part->parts_id, part->name, pictureOf(part->parts_id)});
    };

    switch (mState) {
        case Skin: addColors(ColorDef::SkinCount, ColorDef::GetSkinColor); break;
        case SexAndHair: addParts(Model::HairList(mBody), AbName::Rorizirodi::HairStyle); break;
        case HairColor: addColors(ColorDef::HairCount, ColorDef::GetHairColor); break;
        case Accessory:
            // Stands first, so a player whose accessory isn't in the list ends up with none.
            all.add({0, T("appearance_no_item"), AbName::Rorizirodi::AccessoryOff()});
            addParts(Model::AcceList(), AbName::Rorizirodi::Accessory);
            break;
        case Region:
            for (int i = 0; i < int(std::size(kRegions)); ++i)
                all.add({i, T(kRegions[i].name), Format::text("icon_ph_region{0}.png", i + 1)});
            break;
        case Country:
            for (int id : Model::GetCountryList({kRegions[mRegion].area, kRegions[mRegion].second}))
                all.add({id, HttpRequest::GetCountryNameShort(id), AbName::Icon::NationalFlag(id)});
    }
    return all;
}

int AppearanceView::Chosen() const {
    if (auto part = kSteps[mState].part) return mChara->Looks().*part;
    return mState == Region ? mRegion : mCountry;
}

// If the chosen one isn't in the list, its first entry is chosen. Only a colour, which has no picture, stays as it is then.
void AppearanceView::Fill(int chosen) {
    auto choices = Choices();
    int index = choices.map([](auto& choice) { return choice.id; }).indexOf(chosen);
    // The entries of one step are all of the same kind, so the first one tells. An empty list
    // counts as having no pictures, which keeps the index at -1 and lets nothing be chosen.
    bool hasPictures = !choices.empty() && choices[0].picture;
    if (index < 0 && hasPictures) index = 0;

    // Ids of different lists overlap, so an old mark could otherwise light up an unrelated entry
    // of the new list.
    mMarked = kNoChoice;
    mSelectedItemText->SetText("");
    auto fill = [this](ChoiceCell& cell, Choice& choice) {
        if (choice.picture) cell.mIcon->UpdateContents(choice.picture);
        else cell.mIcon->UpdateContents(choice.color);
        cell.mName->SetText(choice.name);
        cell.mName->SetColor(choice.id == mMarked ? kGold : kWhite);
        cell.mIcon->SetCursor(choice.id == mMarked);
        // The handler holds its own copy of the choice, because `choices` is gone once Fill has
        // ended.
        cell.mIcon->mOnClick = bind(this, [this, choice] { Choose(choice); });
    };
    int focus = std::max(index, 0);
    mList.Show(choices, bind(this, fill), focus);

    // Comes after Show, since Choose refreshes the list that is shown. With an unlisted colour it
    // is skipped, and the character keeps what he has.
    if (index >= 0) Choose(choices[index]);
}

void AppearanceView::Choose(const Choice& choice) {
    // Set before the refresh, because the cells compare their ids with it to show the gold name
    // and the cursor.
    mMarked = choice.id;
    mList->Refresh();
    // The cells carry the short name of a country; the line above the list has room for the full
    // one.
    mSelectedItemText->SetText(mState == Country ? HttpRequest::GetCountryName(choice.id) : choice.name);
    if (auto part = kSteps[mState].part) return mChara->Change(part, choice.id);
    if (mState == Region) mRegion = choice.id;
    else mCountry = choice.id;
    // Only a region or a country gets this far, as the looks have returned above.
    LoadAsync(*mLargePicture, choice.picture);
}

// ---- Looks

constexpr float kListHeight = 340;

void ChoiceCell::Dress() {
    put(column(node(), {.top = 6, .bottom = 2, .x = 4}, 2, kCenter), mIcon, mName);
    // The icon keeps its 116 by 116 square, while the name below may take the whole width of the
    // cell.
    room(*mIcon.node(), {.width = 116, .height = 116, .growX = 0});
    say(mName, 20);
    room(*mName.node(), {.width = 100, .height = 30, .growX = 1});
}

void AppearanceView::Dress() {
    column(node(), {}, kGap);
    Node& words = row(box(node()));
    put(words, mTitleText, mSelectedItemText);
    room(words, {.width = 300, .height = 44, .growX = 1});
    say(mTitleText, 30, kWhite, kLeft);
    say(mSelectedItemText, 28, kGold, kRight);
    room(*mTitleText.node(), {.width = 300, .height = 44, .growX = 1});
    room(*mSelectedItemText.node(), {.width = 200, .height = 44, .growX = 1});

    put(row(*mSwitches.node()), mSwitch, mResetButton);
    mSwitches.node()->SetSiblingIndex(node().childCount() - 1);  // below the words, which have just been added
    room(*mSwitches.node(), {.width = 300, .height = 66, .growX = 1});
    room(*mSwitch.node(), {.width = 300, .height = 66, .growX = 1});
    sized(mResetButton, 170, 66);

    // The list and the sliders fill the same panel, one over the other; ShowSide keeps just one of
    // them active.
    Node& panel = put(box(node(), "Panel"), mList, mSliderView);
    // The panel takes the free height, and may shrink to 170, half of its 340, where room is
    // short.
    room(panel, {.width = 300, .height = kListHeight, .minWidth = 0, .minHeight = kListHeight / 2, .growX = 1, .growY = 1});
    mList.node()->Fill();
    mSliderView.node()->Fill();
}

}  // namespace Palvo::Scenes::Appearance
