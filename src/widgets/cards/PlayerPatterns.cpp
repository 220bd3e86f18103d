// Where everything lies on a player's card, and how its middle is filled.
#include "api/ColorDef.h"
#include "api/GameDef.h"
#include "api/MasterPlayer.h"
#include "api/MasterTeam.h"
#include "api/Player.h"
#include "chara3d/PhotoHead.h"
#include "engine/T.h"
#include "engine/ui/Palette.h"
#include "model/Context2.h"
#include "model/UniformSetting.h"
#include "model/ext/Cards.h"
#include "model/ext/Clubs.h"
#include "model/ext/Growth.h"
#include "model/ext/Lookups.h"
#include "model/ext/ParamTexts.h"
#include "model/ext/Players.h"
#include "ui/AbName.h"
#include "ui/TextScroll.h"
#include "widgets/IconCondition.h"
#include "widgets/IconPos.h"
#include "widgets/Icons.h"
#include "widgets/Marks.h"
#include "widgets/Tag.h"
#include "widgets/Traits.h"
#include "widgets/cards/PlayerDetailShield.h"
#include "widgets/cards/PlayerParts.h"

namespace Palvo::Common::UI {

using namespace HttpRequest;
using namespace PlayerParts;
namespace Icons = AbName::Icon;

// The colours of a player's level: before he has awakened, after the first time, after the second.
constexpr Color kAwakened[] = {palette::kWhite, Color::hex(0xFFD200), palette::kBoostOnDark};

const DetailShield::Spot& PlayerDetailShield::spot(int part) const {
    constexpr auto kLeft = TextAlign::MiddleLeft, kRight = TextAlign::MiddleRight;
    // In the order of PlayerParts::Part: element, area from the lower left corner, size of the letters.
    static constexpr Spot kSpots[] = {
        {"mFrame", {0, 0, 180, 240}},

        // In the middle, in place of the player.
        {"mNationalFlag", {30, 120, 120, 80}},
        {"mClubEmblem", {36, 112, 108, 108}},
        {"mDestPos1", {14, 96, 72, 72}},
        {"mDestPos2", {94, 96, 72, 72}},
        {"mDestLock1", {14, 96, 72, 72}},
        {"mDestLock2", {94, 96, 72, 72}},
        {"mNoTransferTxt1", {22, 108, 56, 48}, 32},
        {"mNoTransferTxt2", {102, 108, 56, 48}, 32},
        {"mPsIconPi", {42, 116, 96, 96}},
        {"mTacticsIconPi", {48, 120, 84, 84}},
        {"mNoPhotoGo", {52, 92, 76, 76}},

        // The player, his shirt, or how fit he is.
        {"mPlayerImg", {16, 54, 148, 148}},
        {"mShirtImg1", {16, 54, 148, 148}},
        {"mShirtImg2", {16, 54, 148, 148}},
        {"mShirtImg3", {16, 54, 148, 148}},
        {"mShirtImg4", {16, 54, 148, 148}},
        {"mRorizIrodiImg", {16, 54, 148, 148}},
        {"mCondIconPi", {50, 92, 80, 80}},

        // What he is: above his face, and in the lines below it.
        {"mPosIconPi", {9, 201, 68, 30}, 24, kLeft},
        {"mLvTxt", {78, 201, 93, 30}, 24, kRight},
        {"mScoreTxt", {78, 201, 93, 30}, 24, kRight},
        {"mCareerTxt", {9, 176, 92, 22}, 17, kLeft},
        {"mZIconGo", {144, 153, 27, 21}, 17},
        {"mRankImg", {30, 62, 120, 21}, 15},
        {"mCaptionTxt", {10, 80, 160, 25}, 20},
        {"mCaption2Txt", {10, 60, 160, 22}, 17},
        {"mClubTxtScroll", {10, 78, 160, 28}, 20},
        {"mAbiNameTxtScroll", {10, 62, 160, 24}, 17},
        {"mNoEmblemTxt", {20, 146, 140, 30}, 18},
        {"mClubTxtNoScroll", {10, 78, 160, 28}, 20},
        {"mLbNoneTxt", {25, 62, 130, 24}, 17},
        {"mLbStarList", {25, 62, 130, 21}},

        // Marks beside and over him.
        {"mPhotoIconGo", {9, 130, 24, 24}},
        {"mLockIconGo", {147, 174, 23, 27}},
        {"mCardTxt", {9, 104, 20, 24}, 17},
        {"mStarGauge", {98, 42, 74, 15}},
        {"mBonusObj", {7, 154, 66, 22}},
        {"mSpecialStatus", {0, 0, 180, 240}},
        {"mInjuryGo", {58, 122, 64, 64}},
        {"mSuspendGo", {126, 122, 40, 40}},
        {"mStarEmptyGo", {14, 122, 40, 40}},

        {"mStatusTxt", {8, 82, 164, 34}, 22},
        {"mRaritySet", {10, 38, 160, 24}},
        {"mNameTxt", {8, 7, 164, 31}, 23},
    };
    static_assert(std::size(kSpots) == Count);

    // Beside his position there is no room for both his score and the sign of a new player.
    static constexpr Spot kScoreBelowForm = {"mScoreTxt", {10, 59, 160, 27}, 21};
    if (part == Score && mMode == ConditionGradeRank) return kScoreBelowForm;

    return kSpots[part];
}

// ---- Each of these functions puts on the card what it is called after

// With his level, his form or both.
void PlayerDetailShield::position() {
    bool showsLevel = mMode != ConditionGradeRank;
    Put<Scenes::Shared::IconPos>(PosIcon).SetPosDetail(mPlayer->pd_id);
    if (showsLevel) {
        Color color = uint32_t(mPlayer->aw_lv) < std::size(kAwakened) ? kAwakened[mPlayer->aw_lv] : palette::kWhite;
        WriteTag(Lv, T("organization_top_level", ColorExt::Hex(color), mPlayer->lv), palette::kPlate, color);
    }
    if (mMode == Condition || mMode == ConditionGradeRank)
        Put<Scenes::Shared::IconCondition>(Cond).SetCondition(mPlayer->pd_id, mPlayer->cond, ExtIsSuspended(mPlayer));

    if (IsOnPitch()) return;
    constexpr Vec2 kNarrow = {3, 1};  // so that the sign of a new player fits between the two
    Put<Tag>(PosIcon).SetMargin(kNarrow);
    if (showsLevel) Put<Tag>(Lv).SetMargin(kNarrow);
}

void PlayerDetailShield::career() {
    if (IsPlayerZMark(mPlayer->career, mPlayer->d_type)) WriteTag(ZMark, "Z", palette::kSpecial);
    if (IsRorizirodi(mPlayer) || !IsShowCareer(mPlayer->d_type, mPlayer->is_disp_career == 1, mPlayer->career)) return;
    WriteTag(Career, mPlayer->career, palette::kPlate);
    if (IsOnPitch()) Put<Tag>(Career).SetMargin({3, 2});  // as there is little room beside the sign of an injury
}

bool PlayerDetailShield::staysAtHome() const { return !ExtAvailableTransferPlayer(mPlayer) || IsPlayerStarMark(mPlayer->d_type); }

// Cards that show where players can train abroad have a face only for those who can't go.
void PlayerDetailShield::face() {
    if (mMode != TransferTraining || staysAtHome()) portrait();
}

void PlayerDetailShield::portrait() {
    // Photos are kept only for the user's own players. Others have an mDisplay.
    if (!IsRorizirodi(mPlayer) || mDisplay) {
        Picture(Face, Icons::PlayerFace_S(mPlayer->d_id, mPlayer->d_type));
        return shirt();
    }

    if (auto photo = Base::PhotoVantu::Icon::Load(mPlayer->uniq_id)) return SetRorizIrodiPlayerTex(photo);

    // His photo is missing. In the two modes in which most lists begin, grey stars tell it as well.
    Sign(NoPicture, "user-times", palette::kSoft, palette::kPlate);
    if (mMode == PlayerImg || mMode == MixMode) stars(kGrey);
}

// On the pictures of faces, all wear the white default kit. This draws the right one over it.
void PlayerDetailShield::shirt() {
    // Masked players share one picture, on which nobody wears a kit.
    if (mPlayer->d_type == GameDef::PLAYER_DATA_TYPE_ZIZAV_VIEW_MASK) return;

    auto kit = mExtra.mKit;
    if (!kit && mDisplay) {
        if (mDisplay->uni_set_id < 1) return;  // he stays in white
        kit = UniformSetting::Home(mDisplay);
    }
    if (!kit) kit = UniformSettingGroup(Context2::GetClubUniform()).GetDefaultOrGk(mPlayer->pd_id);

    // Each colour of the shirt is a picture of its own.
    auto colors = kit->ColorsOf(kit->Sht);
    for (int i = 0; i < int(colors.size()); ++i) {
        String layer = Icons::PlayerShirt(kit->Sht.TexName, i);
        if (layer.empty()) continue;
        Picture(Shirt + i, layer);
        Put<RawImage>(Shirt + i).SetColor(colors[size_t(i)]);
    }
}

void PlayerDetailShield::grade() {
    WriteTag(Score, Format::text("{0} {1}", gradeMark(mPlayer->pl_gr), mPlayer->pl_gr_sc), palette::kPlate);
}

void PlayerDetailShield::playStyle() {
    Put<PlayStyleIcon>(Style).UpdateContents(mPlayer->ps_id, mPlayer->ps_m_lv);
    if (IsOnPitch()) WriteTag(Caption, PlayStyleName(mPlayer), palette::kPlate);
    else if (mMode != Skill) Write(Caption, PlayStyleName(mPlayer));  // in the mode Skill, skills() writes there
}

void PlayerDetailShield::tactics() {
    auto tactics = ExtGetTacticsBase(mPlayer);
    Put<TacticIcon>(Tactic).UpdateIcon(mPlayer->tact_attr);
    Write(Caption, tactics ? tactics->name : String());
}

void PlayerDetailShield::nation() {
    Picture(Flag, Icons::NationalFlag(mPlayer->country));
    Write(Caption, GetCountryNameShort(mPlayer->country));
}

// Writes the names of his two skills. If he has only one, its name takes the place of his own.
void PlayerDetailShield::skills() {
    auto skillOf = [this](int slot) {
        auto owned = mPlayer->ps_skls.get(slot);
        return owned ? GetSkill(owned->cur_skill_id()) : nullptr;
    };

    auto first = skillOf(0);
    auto second = skillOf(1);
    if (!first) return;  // the card keeps his own name
    if (second) {
        Write(Caption, first->name);
        Write(Caption2, second->name);
        return;
    }

    Write(Caption, T("organization_top_level", ColorExt::Hex(palette::kWhite), mPlayer->ps_skls[0]->cur_skill_level()));
    WriteTag(SkillRank, Scenes::Shared::letterOfRank(first->grade), Scenes::Shared::colorOfRank(first->grade));
    writeName(first->name);
}

void PlayerDetailShield::limitBreak() {
    if (mPlayer->can_lb == 1) Put<Scenes::Shared::AwakeStarList>(BreakStars).Init(mPlayer->lb_cnt, mPlayer->lb_max);
    else WriteTag(NoBreak, T("player_detail_limit_break_none"), palette::kPlate, palette::kSoft);
}

void PlayerDetailShield::destinations() {
    if (staysAtHome()) return;
    for (int i = 0; i < 2; ++i) {
        auto* slot = mPlayer->loan_ress.find([&](auto& result) { return result->slot_idx() == i + 1; });
        if (!slot || !(*slot)->is_unlock()) {
            Sign(TrainingLock + i, "lock", {1, 1, 1, .9f}, palette::kPlate);
            continue;
        }

        if (auto loan = BaseData::Loandeal().get((*slot)->loan_id)) {
            Picture(Training + i, Icons::Emblem(loan->emblem_id));
            continue;
        }

        WriteTag(NoTraining + i, T("transfer_training_minus"), palette::kPlate);
        Put<Tag>(NoTraining + i).SetMargin({16, 2});  // as wide as high
    }
}

void PlayerDetailShield::club() {
    int emblem = GetClubTeamEmblem(mPlayer->club);
    if (emblem > 0) Picture(Emblem, Icons::Emblem(emblem));
    else WriteTag(NoEmblem, T("player_detail_club_team_emblem_none"), palette::kPlate, palette::kSoft);
    if (mPlayer->club) WriteScrolling(ClubName, GetClubTeamName(mPlayer->club));
    else WriteTag(NoClub, T("player_detail_club_team_none"), palette::kPanel, ColorDef::TextColor_Black);
}

// Names only his special abilities, which have a view_attr.
void PlayerDetailShield::abilities() {
    auto names = Array<String>(0);
    for (auto& ability : mPlayer->abis)
        if (auto row = GetAbilityBase(ability); row && row->view_attr) names.add(row->name);
    WriteScrolling(AbilityNames, String::join("／", names));
}

}  // namespace Palvo::Common::UI
