#include "scenes/match/MatchTeamInfo.h"

#include "api/Championship.h"
#include "api/Club.h"
#include "api/ColorDef.h"
#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MatchTeam.h"
#include "api/NpcArena.h"
#include "api/Team.h"
#include "engine/ui/Kit.h"
#include "model/ext/Banners.h"
#include "model/ext/Evaluation.h"
#include "model/features/MatchModels.h"
#include "model/open/Match.h"
#include "shell/match/MatchUtil.h"
#include "widgets/Emblem.h"
#include "widgets/EvalRader.h"
#include "widgets/Tag.h"
#include "widgets/TeamInfos.h"

namespace Palvo::Scenes::MatchTop {

using namespace HttpRequest;
using enum SceneMode;

void DeckChoice::Set(int deckIndex, const Callback<bool>& onChange) {
    constexpr const char* kNames[] = {
        "league_top_deck_one", "league_top_deck_two", "league_top_deck_three", "league_top_deck_four"};
    bool isNamed = deckIndex >= 1 && deckIndex <= int(std::size(kNames));
    mDeckNameTxt->SetText(isNamed ? T(kNames[deckIndex - 1]) : String(""));
    mBackBtn->onClick = unbound([onChange] { onChange(false); });
    mNextBtn->onClick = unbound([onChange] { onChange(true); });
}

// ---- The title

void MatchTitle::Set(const MatchTopModel& match) {
    engine::kit::plate(node());
    bool isArena = (match.sceneMode == NpcArenaDaily || match.sceneMode == NpcArenaEvent) && match.npcArenaInfo;
    mDifficultyLbl->SetActive(isArena);
    mSpecialLbl->SetColor(ColorDef::TextColor_White);
    if (isArena) mDifficultyLbl->Show(match.npcArenaInfo->arena_grade);
    mSpecialLbl->SetActive(match.IsNpcArenaEventFever() || match.IsNpcArenaEventSpecial());
    mSpecialLbl->SetText(match.IsNpcArenaEventSpecial() ? "SPECIAL" : "FEVER");
    mNameTxt->SetText(Shared::MatchUtil::GetMatchName(match));
    mNameTxt->SetStyle(engine::kit::text(30, palette::kWhite, engine::kit::kLeft, true));
    mLimitTxt->SetColor(palette::kSoft);
    mLimitTxt->SetText(match.TrovexDivisionInfo ? match.TrovexDivisionInfo->limit_msg : String(""));
}

void MatchTitle::SetPvP(const MatchTopModel& match, int place) {
    Set(match);
    if (match.sceneMode == PvPCSQualifyPre || match.sceneMode == PvPCSQualifyLast) {
        auto& division = match.TrovexDivisionInfo;
        if (!division || match.IsTrovexExtend) return;
        mNameTxt->SetText(T("trovex_entry_match_title", division->name, division->limit_msg));
        mLimitTxt->SetText("");
    } else if (String bonus = match.bonusInfoList.get(place); !bonus.empty()) {
        mNameTxt->SetText(bonus);
        mNameTxt->SetColor(palette::kBoostOnDark);
    }
}

// ---- What a team has

void Features::Set(const Ref<SSvMatchTeam>& team) {
    bool hasAny = team->club_buff && !team->club_buff->ability_list.empty();
    SetActive(hasAny);
    if (!hasAny) return;
    mButtonObj->onClick = unbound([team] {
        auto list = New<FeatureActivationListDialog::Builder>();
        list->mMatchTeam = team;
        list->AddScene();
    });
    auto flags = ExtExtractBanderiaInfo(team->club_buff->ability_list).bandieraLists;
    mEmblem->SetActive(!flags.empty());
    if (!flags.empty())
        mEmblem->SetInfo(flags[0].country_id ? flags[0].country_id : flags[0].emblem_id, flags[0].country_id != 0);
}

void MatchTeamInfo::Show(const Builder& builder) {
    mTeam = builder.mTeamInfo;
    SetCautionIcon(builder);
    mEvalRaderPi->SetupTeam(team_evaluation(mTeam), mTeam->grade_score, builder.mGraphType);
    mNationalFlagPi->SetActive(builder.mShowNationalFlag);
    if (builder.mShowNationalFlag) mNationalFlagPi->SetInfo(builder.mCountryId, true);
    mDegreeTxt->SetText(builder.mDegree);
    mLimitOverTxt->SetActive(builder.mIsLimitOver);
    mKeymanTxt->SetText(KeymanOf(1));
    mDefKeymanTxt->SetText(KeymanOf(2));
    mFeatures->Set(mTeam);
}

void MatchTeamInfo::ShowTacticsAndFormation(bool showParams) {
    mTacticsInfoPi->Show(mTeam, showParams);
    mFComboInfoPi->Show(mTeam, showParams);
}

void MatchTeamInfo::SetCautionIcon(const Builder& builder) {
    constexpr const char* kWords[] = {
        "league_top_caution_injured", "league_top_caution_suspended", "league_top_caution_free_place"};
    uint32_t shown = 0;
    for (auto& caution : builder.mDeckCautionIconInfos)
        if (caution->deck_idx == mTeam->deck_index)
            for (int type : caution->icon_type_list) shown |= 1u << type;
    for (int i = 0; i < mCautionGo.size(); ++i) {
        mCautionGo[i]->SetText(shown >> (i + 1) & 1 ? T(kWords[i]) : String(""));
        mCautionGo[i]->SetColor(palette::kBad);
    }
}

// The last one counts.
String MatchTeamInfo::KeymanOf(int type) const {
    String name;
    for (auto& man : mTeam->keyman_list)
        if (man->type == type && !man->name.empty()) name = man->name;
    return name.empty() ? T("league_top_no_keyman") : name;
}

// ---- Looks

void DeckChoice::Dress() {
    using namespace engine::kit;
    constexpr float kButton = 64;
    row(card(node()), {.x = kGap, .y = 6});
    face(mBackBtn, "chevron-left", kButton);
    face(mNextBtn, "chevron-right", kButton);
    say(mDeckNameTxt, 26, kInk);
    room(*mDeckNameTxt.node(), {.width = 0, .height = kButton, .growX = 1});
}

}  // namespace Palvo::Scenes::MatchTop
