#include "widgets/cards/WearDetailShield.h"

#include "api/ColorDef.h"
#include "api/MasterPlayer.h"
#include "api/MasterWear.h"
#include "engine/Clock.h"
#include "engine/T.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"
#include "model/ClWearData.h"
#include "model/ext/Lookups.h"
#include "model/ext/Wear.h"
#include "model/open/Details.h"
#include "ui/AbName.h"
#include "widgets/IconPos.h"
#include "widgets/Icons.h"
#include "widgets/Marks.h"

#include <algorithm>
#include <cmath>

WIDGET(WearDetailShield)

namespace Palvo::Common::UI {

using namespace HttpRequest;
namespace Icons = AbName::Icon;

namespace {

// The parts of a card, from the lowest layer to the uppermost.
enum Part {
    Frame,
    WearImg,
    SmallImg,
    Style,
    NoStyleSign,
    Position,
    BodyPart,

    Buff1,
    Buff2,
    Buff3,

    Cover,
    NowWearFrame,
    CoverStyle,
    CoverPosition,
    CoverText,

    LevelOrStyle,
    NoStyleText,
    Stars,
    Name
};

}  // namespace

const DetailShield::Spot& WearDetailShield::spot(int part) const {
    // In the order of Part: element, area from the lower left corner, size of the letters.
    static constexpr Spot kSpots[] = {
        {"mFrame", {0, 0, 180, 240}},
        {"mWearImg", {34, 92, 112, 112}},
        {"mSmallWearImg", {54, 162, 72, 72}},  // above the buffs
        {"mPlayStyleIconPi", {44, 104, 92, 92}},
        {"mNoPlayStyleGo", {52, 112, 76, 76}},
        {"mPosIcon", {9, 205, 58, 26}, 18, TextAlign::MiddleLeft},
        {"mPartIcon", {96, 205, 75, 26}, 16, TextAlign::MiddleRight},

        {"mBuff1", {8, 138, 164, 24}, 17},
        {"mBuff2", {8, 113, 164, 24}, 17},
        {"mBuff3", {8, 88, 164, 24}, 17},

        {"mCover", {0, 0, 180, 240}},
        {"mNowWearFrameGo", {0, 0, 180, 240}},
        {"mCoverStyleIcon", {60, 160, 60, 60}},
        {"mCoverPosIcon", {55, 166, 70, 30}, 20},
        {"mCoverText", {6, 116, 168, 38}, 20},

        {"mImproveTxt", {10, 62, 160, 26}, 17},
        {"mNoStyleTxt", {10, 62, 160, 26}, 18},
        {"mRaritySet", {10, 38, 160, 24}},
        {"mNameText", {8, 7, 164, 31}, 21},
    };
    return kSpots[part];
}

void WearDetailShield::ShowDetail() const { Open::Detail(mWear); }

void WearDetailShield::PopulateData(int wearId) { PopulateData(New<ClWearData>(wearId)); }

void WearDetailShield::PopulateData(const Ref<ClWearData>& wear, DisplayMode mode) {
    // What each DisplayMode shows in the middle.
    static constexpr void (WearDetailShield::*kPatterns[])() = {
        &WearDetailShield::fillWithType,
        &WearDetailShield::fillWithBuffs,
        &WearDetailShield::fillWithStyle,
    };

    mWear = wear;
    mMode = mode;
    mIsNameCovered = mIsWornNow = false;

    // When this goes out of scope, the parts of the card are hidden that haven't been put onto it meanwhile.
    Filling filling(*this, wear && wear->ssvWear ? wear->ssvWear->id : 0);
    if (!wear || !wear->ssvWear) return;

    Picture(Frame, WearFrame::pictureOf(wear->ssvWear->rarity));
    Put<Marks>(Stars).Set("star", {wear->ssvWear->rarity, palette::kGold});
    Write(Name, wear->ssvWear->name);
    (this->*kPatterns[mode])();
    if (!CanEquip(wear)) coverUnable();
}

// OnFrame() fades some parts in and out. A card that is filled anew may have been caught in between.
void WearDetailShield::unfade(int part) { Put<GroupAlpha>(part).SetAlpha(1); }

// ---- The middle

void WearDetailShield::writeLevel() {
    int level = mWear->improveLv;
    String now = level > 0 ? String(Format::number(int64_t(level))) : T("wear_common_improve_lv_none");
    WriteTag(LevelOrStyle, T("wear_icon_improve_lv", now, mWear->ssvWear->lv_max), palette::kPlate);
    unfade(LevelOrStyle);
}

void WearDetailShield::writeType() {
    constexpr const char* kParts[] = {"wear_part_utility", "wear_part_head", "wear_part_foot"};
    auto& wear = *mWear->ssvWear;
    Put<Scenes::Shared::IconPos>(Position).Set(wear.pos_id, wear.pos_base, wear.pos_detail);
    WriteTag(BodyPart, T(kParts[wear_part_index_from_id(wear.part)]), palette::kPlate);
}

void WearDetailShield::fillWithType() {
    Picture(WearImg, Icons::Wear(mWear->ssvWear->id));
    writeType();
    writeLevel();
}

void WearDetailShield::fillWithBuffs() {
    Picture(SmallImg, Icons::Wear(mWear->ssvWear->id));
    auto skills = mWear->GetWearBonusSkillList();
    for (int i = 0; i < std::min(skills.size(), Buff3 - Buff1 + 1); ++i) {
        auto row = GetPlayerSkillBase(skills[i], mWear->improveLv);
        auto color = Format::hexToWhole(skills[i]->color);
        if (row) WriteTag(Buff1 + i, row->wear_bonus_name, color ? Color::hex(uint32_t(*color)) : palette::kPlate);
    }
    writeLevel();
}

static Ref<HttpRequest::Common::SSvPlayerPlaystyleBase> styleOfGroup(int group) {
    for (auto& [_, style] : BaseData::PlayerPlaystyle())
        if (group != 0 && style->group_id == group) return style;
    return nullptr;
}

static void showStyle(PlayStyleIcon& icon, int playStyleId) {
    constexpr int kNoLevel = 0;
    icon.UpdateContents(playStyleId, kNoLevel);
    icon.SetLevelActive(false);
}

void WearDetailShield::fillWithStyle() {
    auto row = styleOfGroup(mWear->ssvWear->playstyle_group);
    writeType();
    if (!row) {
        Sign(NoStyleSign, "minus", palette::faded(palette::kWhite, .8f), palette::kPlate);
        String none = T("player_detail_limit_break_none");  // just "None"
        WriteTag(NoStyleText, none, palette::kPanel, ColorDef::TextColor_Black);
        return;
    }

    showStyle(Put<PlayStyleIcon>(Style), row->playstyle_id);
    WriteTag(LevelOrStyle, row->group_name, palette::kPlate);
    unfade(LevelOrStyle);
}

// ---- What lies over it

void WearDetailShield::cover(const String& text, Color plate) {
    Picture(Cover, "player_blackpanel.png");
    WriteTag(CoverText, text, plate);
    for (int part : {Cover, CoverText}) unfade(part);

    // The buffs would be seen behind the text. The other two are what coverUnable() may have put over the card.
    for (int part : {Buff1, Buff2, Buff3, CoverStyle, CoverPosition}) Remove(part);
}

// Covers gear that the player in question cannot wear, and shows the play style or the position that it is for.
void WearDetailShield::coverUnable() {
    auto& wear = *mWear->ssvWear;
    cover(T("wear_icon_setting_impossible"), palette::kPlate);
    auto style = styleOfGroup(wear.playstyle_group);
    if (!style) return Put<Scenes::Shared::IconPos>(CoverPosition).Set(wear.pos_id, wear.pos_base, wear.pos_detail);
    Remove(Style);
    showStyle(Put<PlayStyleIcon>(CoverStyle), style->playstyle_id);
}

void WearDetailShield::SetEquipCover() {
    mIsWornNow = true;
    cover(T("wear_icon_setting"), palette::kAccent);
    Put<Image>(NowWearFrame).SetShape({.radius = 16, .border = 7, .fill = palette::kNothing, .borderColor = palette::kAccent});
}

// The name comes and goes, so that what lies below can be read as well.
void WearDetailShield::SetNameCover(const String& name, int posId) {
    Picture(Cover, "player_blackpanel.png");
    WriteTag(CoverText, name, ColorDef::GetPosColor(posId), Scenes::Shared::IconPos::InkOf(posId));
    mIsNameCovered = true;
}

// Fades the name, and the level beside the buffs, in and out. All cards do so together, since they go by the same clock.
void WearDetailShield::OnFrame() {
    // All in seconds.
    constexpr float kCycle = 4;
    constexpr float kSeen = 2;
    constexpr float kFade = .3f;
    float now = float(std::fmod(Clock::time(), kCycle));
    float gone = std::clamp((now - kSeen) / kFade, 0.f, 1.f);
    float back = std::clamp((now - kCycle + kFade) / kFade, 0.f, 1.f);
    float alpha = 1 - gone + back;

    // Put() would show a part that is hidden. In these two cases, the parts are on the card already.
    for (int part : {Cover, CoverText})
        if (mIsNameCovered) Put<GroupAlpha>(part).SetAlpha(alpha);
    if (mMode == Buff && mWear && mWear->ssvWear) Put<GroupAlpha>(LevelOrStyle).SetAlpha(alpha);
}

void WearDetailShield::SetRemoveCover() { cover(T("wear_icon_remove"), palette::kBad); }
void WearDetailShield::SetImproveNumText(const String& text) { WriteTag(LevelOrStyle, text, palette::kPlate); }

}  // namespace Palvo::Common::UI
