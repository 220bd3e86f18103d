/*
 * Fills the card of a head coach, or of an agent, by putting numbered parts onto the base card.
 * Input about a head coach ends up in the overload for ClManagerData, which stores the manager,
 * opens a Filling, lets common() put what all modes share and then calls the one method that the
 * mode selects. Those methods read mManager unchecked, so they may run only after that overload
 * has tested it and its ManagerBase. An agent has a shorter way of its own that leaves mManager
 * null.
 */
#include "widgets/cards/ManagerDetailShield.h"

#include "api/ColorDef.h"
#include "api/HumanRsrc.h"
#include "api/MasterClub.h"
#include "api/MasterCoach.h"
#include "api/MasterTeam.h"
#include "api/SecondMode.h"
#include "api/Staff.h"
#include "engine/T.h"
#include "engine/ui/Element.h"
#include "engine/ui/Palette.h"
#include "model/ClManagerData.h"
#include "model/ext/Clubs.h"
#include "model/ext/Formations.h"
#include "model/ext/Lookups.h"
#include "model/ext/Players.h"
#include "model/open/Details.h"
#include "ui/AbName.h"
#include "widgets/Icons.h"
#include "widgets/Marks.h"
#include "widgets/cards/BonusBadge.h"

WIDGET(ManagerDetailShield)

namespace Palvo::Common::UI {

using namespace HttpRequest;
namespace Icons = AbName::Icon;

namespace {

// The parts of a card, from the lowest layer to the uppermost.
// clang-format off
enum Part {
    // Each value is at once the layer, the key by which the base class finds the node, and the
    // index into kSpots in spot(). A part added or moved here needs the same change there, and
    // Frame has to stay 0, since waitsFor() in the base class knows the frame by that number.
    Frame, SpFlag, Flag, FormationImage, Tactic, Photo, Role, Emblem, Career, SpecialFormation, ComboSign, Caption, Lv, Bonus,
    Stars, Name,
};
// clang-format on

constexpr Color kRole = palette::kAccent;

}  // namespace

const DetailShield::Spot& ManagerDetailShield::spot(int part) const {
    // In the order of Part: element, area from the lower left corner, size of the letters.
    static constexpr Spot kSpots[] = {
        {"mFrame", {0, 0, 180, 240}},
        {"mSpFlagImg", {7, 58, 166, 175}},
        {"mNationalFlag", {30, 118, 120, 80}},
        {"mFormationImg", {42, 112, 96, 104}},
        {"mTacticIconPi", {48, 120, 84, 84}},
        {"mFaceImg", {16, 54, 148, 148}},
        {"mPosIconSpr", {9, 205, 84, 26}, 17, TextAlign::MiddleLeft},
        {"mEmblem", {132, 196, 38, 38}},
        {"mCareerTxt", {9, 180, 162, 21}, 15, TextAlign::MiddleLeft},
        {"mSpIconGo", {144, 150, 26, 26}},
        {"mFComboGo", {10, 70, 28, 28}},
        {"mCaptionTxt", {10, 74, 160, 30}, 20},
        {"mAcLvTxt", {60, 70, 110, 28}, 19, TextAlign::MiddleRight},
        {"mBonusObj", {9, 104, 70, 24}},
        {"mRaritySet", {10, 38, 160, 24}},
        {"mNameTxt", {8, 7, 164, 31}, 23},
    };

    // The index isn't checked, so only values of Part may come here: Role, which is 6, gives
    // "mPosIconSpr".
    return kSpots[part];
}

// Goes round in a circle: Face, Tactics, Formation, NationalFlag, then AssistantCoach if there is
// one, then Face again. The comparison relies on NationalFlag being the last mode before
// AssistantCoach.
ManagerDetailShield::DisplayMode ManagerDetailShield::GetNextDispMode(DisplayMode mode, bool hasAssistant) {
    if (mode < NationalFlag) return DisplayMode(mode + 1);
    return mode == NationalFlag && hasAssistant ? AssistantCoach : Face;
}

void ManagerDetailShield::ShowDetail() const { Open::Detail(mManager); }

// ---- What it is filled with

void ManagerDetailShield::PopulateData(const Ref<ClManagerData>& manager, DisplayMode mode, bool hideBonus) {
    // By DisplayMode.
    static constexpr void (ManagerDetailShield::*kDrawMiddle[])() = {
        &ManagerDetailShield::face,
        &ManagerDetailShield::tactics,
        &ManagerDetailShield::formation,
        &ManagerDetailShield::nation,
        &ManagerDetailShield::assistant,
    };

    // Kept so that ChangeDisplayMode() can fill the card again with the same manager and the same
    // choice about the bonus.
    mManager = manager;
    mMode = mode;
    mHideBonus = hideBonus;

    // With the same id as before, as after a change of mode, a card already seen stays visible
    // while new pictures load; another id hides it until all of them are there.
    Filling filling(*this, manager ? manager->ManagerId : 0);  // hides at the end of this function what was not put there again
    // Comes after the Filling was made, so that without a manager its end hides all the parts of
    // the previous one.
    if (!manager || !manager->ManagerBase) return;
    common();
    (this->*kDrawMiddle[mode])();
}

void ManagerDetailShield::PopulateData(const Ref<SSvHeadcoach>& headcoach, DisplayMode mode) {
    PopulateData(headcoach ? New<ClManagerData>(headcoach) : nullptr, mode);
}

// Starts again with Face and with the bonus shown, whatever the card had before.
void ManagerDetailShield::PopulateData(int managerId) {
    ClManagerData::Assistant noAssistant;
    PopulateData(New<ClManagerData>(managerId, noAssistant));
}

// The result and its headcoach are read unchecked, so neither may be null.
void ManagerDetailShield::PopulateData(const Ref<HumanRsrc::SSvGachaPrizeResultHeadcoach>& result) {
    PopulateData(result->headcoach);
    auto& assistant = result->headcoach->assistant;
    if (result->is_new || !assistant) return;

    // The Filling has already ended in the call above, but Write and its like show their part
    // themselves, so the tag stays until the card is filled again. Face doesn't use Lv, so nothing
    // is overwritten.
    String level = T("gacha_assist_manager_lv_prefix", result->pre_level);
    // From pre_level 3 to ac_lv 5, " → 5" is added; if both are 3, the tag tells only the old
    // level.
    if (assistant->ac_lv != result->pre_level) level = level + " → " + Format::number(int64_t(assistant->ac_lv));
    WriteTag(Lv, level, palette::kPlate);
}

void ManagerDetailShield::PopulateData(const Ref<SSvZMAgentInfo>& agent) {
    // Without this, ChangeDisplayMode() would bring back the manager shown before, and
    // SetStarsGrey() would put his stars onto the agent's card.
    mManager = nullptr;
    Filling filling(*this, agent ? agent->agent_id : 0);
    if (!agent) return;
    Picture(Frame, kUsualFrame);
    Picture(Photo, Icons::AgentFace_S(agent->agent_id));
    WriteTag(Role, T("manager_card_agent"), palette::kSpecial);
    Write(Name, agent->name);
}

// ---- What every mode shows

void ManagerDetailShield::common() {
    auto& coach = *mManager->ManagerBase;
    auto& combo = mManager->FComboBase;
    // Without a combo, country and club are 0, and the frame is looked up for neither.
    int country = combo ? combo->bonus_country : 0;
    int club = combo ? combo->bonus_club_team : 0;
    int emblem = GetClubTeamEmblem(club);

    constexpr int kOfManagers = 2;  // a kind of frame
    auto frame = GetIconFrameBase(kOfManagers, coach.frame_type, coach.rarity, country, club > 0);
    Picture(Frame, Icons::FrameImage(frame ? frame->frame_img : String()));
    // country_flg is the country of a frame that shows a flag. The combo's own country comes first.
    if (frame && frame->country_flg) flagBehind(country ? country : frame->country_flg);
    if (emblem > 0) Picture(Emblem, Icons::Emblem(emblem));

    if (mManager->ComboType > 0) Sign(ComboSign, "link", palette::kGold);
    if (!mHideBonus && !mManager->ManagerBonus.empty()) Put<BonusBadge>(Bonus).Show(mManager->ManagerBonus);
    SetStarsGrey(false);  // puts the stars onto the card, in gold

    // Has to happen within the Filling, whose start turns the lights off; a frame that doesn't
    // shine thus loses those of the previous one.
    if (frame && Shines(frame->rarity)) SetShine(frame->rendering_id);
    Write(Name, coach.name, NameColor(frame));
}

void ManagerDetailShield::SetStarsGrey(bool isGrey) {
    // An agent or an empty card has no stars to recolour.
    if (!mManager || !mManager->ManagerBase) return;
    int rarity = mManager->ManagerBase->rarity;
    auto& stars = Put<Marks>(Stars);
    stars.Set("star", {rarity, isGrey ? palette::kOff : palette::kGold});
    // Grey stars don't sparkle, not even six of them.
    stars.SetSparkle(!isGrey && Shines(rarity));
}

// Shows the middle of the flag faintly behind everything else.
void ManagerDetailShield::flagBehind(int country) {
    Picture(SpFlag, Icons::ManagerBgFlag(country));
    auto& flag = Put<RawImage>(SpFlag);
    // Cuts 19% off either side, as .19 + .62 = .81, and keeps the full height.
    flag.SetUvRect({.19f, 0, .62f, 1});
    flag.SetColor({1, 1, 1, .45f});
}

// ---- The middle

void ManagerDetailShield::face() {
    auto& coach = mManager->ManagerBase;
    Picture(Photo, Icons::ManagerFace_S(coach->headcoach_id));
    WriteTag(Role, T("manager_card_headcoach"), kRole);
    // A part that isn't put here is hidden when the Filling ends, so an empty career leaves no
    // empty plate.
    if (!coach->career.empty()) WriteTag(Career, coach->career, palette::kPlate);
    if (SpFormationCheck(coach)) Sign(SpecialFormation, "sitemap", palette::kGold);
}

void ManagerDetailShield::tactics() {
    // Only the first tactic is shown. Without a row for it the caption is written empty.
    auto first = mManager->ManagerBase->tactics_list.get(0);
    auto row = ExtGetTacticsBase(first);
    if (first) Put<TacticIcon>(Tactic).UpdateIcon(first);
    Write(Caption, row ? row->name : "");
}

void ManagerDetailShield::formation() {
    // The picture needs a combo, but the name is written in either case.
    if (mManager->FComboBase) Picture(FormationImage, Icons::Formation(mManager->NeedFormationType));
    Write(Caption, mManager->FormationName);
}

void ManagerDetailShield::nation() {
    // This is the coach's own country, whereas the faint flag of common() goes by the combo or the
    // frame.
    Picture(Flag, Icons::NationalFlag(mManager->ManagerBase->country));
    Write(Caption, GetCountryStrShort(mManager->ManagerBase));
}

void ManagerDetailShield::assistant() {
    auto& assistant = mManager->AssistantDetail;
    // Without an assistant the tag still appears, with level 0.
    int level = assistant ? assistant->ac_lv : 0;
    // Blue marks the highest level: with ac_max_lv 10, level 10 is blue and 9 is white. The colour
    // goes both into the text, as hex, and to the tag itself.
    Color color = level == mManager->ManagerBase->ac_max_lv ? ColorDef::TextColor_Blue : ColorDef::TextColor_White;
    Picture(Photo, Icons::ManagerFace_S(mManager->ManagerId));
    WriteTag(Lv, T("organization_top_level", ColorExt::Hex(color), level), palette::kPlate, color);
}

}  // namespace Palvo::Common::UI
