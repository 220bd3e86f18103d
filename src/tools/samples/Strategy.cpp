// Samples: what each screen of tactics, formations, roles and plans needs to be opened on its own.
#include "model/open/Strategy.h"
#include "api/Deck.h"
#include "api/GameDef.h"
#include "api/MasterTeam.h"
#include "api/Match.h"
#include "api/MatchCoachingDef.h"
#include "api/Team.h"
#include "model/BaseData.h"
#include "model/features/Models.h"
#include "model/open/Match.h"
#include "model/open/SquadNumbers.h"
#include "model/squad/OrganizationModel.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;

// Serves builders of different types that all have an mModel. Each gets its own model from team(),
// so a sample may change it freely.
template <class Builder>
static void fillWithTeam(Builder& builder) {
    builder.mModel = team();
    // Clears the guide for the very screen that is opened, by its scene id; this has to follow the
    // line that sets the model.
    builder.mModel->ClearGameGuide(Builder::kSceneId);
    // Decided when the template is compiled: a builder without mGamePlanType skips the assignment,
    // so the same function also fits screens such as Formation or Keyman.
    if constexpr (requires { builder.mGamePlanType; }) builder.mGamePlanType = GameDef::GAMEPLAN_TYPE_MATCH_ALL;
}

SAMPLE(Formation::Builder) { fillWithTeam(builder); }
SAMPLE(FormationCombo::Builder) { fillWithTeam(builder); }
SAMPLE(Tactics::Builder) { fillWithTeam(builder); }
SAMPLE(PositionEdit::Builder) { fillWithTeam(builder); }
SAMPLE(Role::Builder) { fillWithTeam(builder); }
SAMPLE(Keyman::Builder) { fillWithTeam(builder); }
SAMPLE(GamePlanTimingSelect::Builder) { fillWithTeam(builder); }
SAMPLE(GamePlanChangeTypeSelect::Builder) { fillWithTeam(builder); }

// Shared by the two samples below that change the formation within a plan.
constexpr int kOtherFormation = 7;

SAMPLE(GamePlanFormationPlayerSelect::Builder) {
    fillWithTeam(builder);
    builder.mFomationId = kOtherFormation;
}

SAMPLE(GamePlan::Builder) {
    fillWithTeam(builder);
    auto deck = builder.mModel->ActiveDeck();
    // A reference, so that the changes below reach the plan in the deck of the builder's own
    // model. The deck needs at least one plan.
    auto& plan = *deck->gameplan_list[0];
    plan.f_act = 1;  // switches it on
    plan.timing = GameDef::GAMEPLAN_TIMING_2ND_HALF_BEGIN;
    plan.form_id = kOtherFormation;
    plan.types = {GameDef::GAMEPLAN_PCHANGE_TYPE_USER_SELECT, GameDef::GAMEPLAN_PCHANGE_TYPE_TIRED};
    // One pair of ids, counted from 0: the eleventh player of the deck goes out and the thirteenth
    // comes in. The deck therefore has to list at least thirteen.
    plan.puids = {{deck->player_uid_list[10], deck->player_uid_list[12]}};  // who goes out, and who comes in for him
}

SAMPLE(FormationComboDetail::Builder) {
    // The formation, the tactics and the players all come from this one deck, so that they match.
    // The combo is picked by its id and need not belong to the formation.
    auto deck = team()->ActiveDeck();
    constexpr int kAnyCombo = 4;
    builder.mFormationComboBase = BaseData::FormationCombo().get(kAnyCombo);
    builder.mCurrentFormationType = deck->formation_id;
    builder.mCurrentTacticsId = deck->tactics_id;
    builder.mFieldPlayers = deck->player_detail_list;
}

SAMPLE(InstructionEffect::Builder) {
    // The screen shows the answer to an instruction, so one is really sent to the server here, for
    // a league match.
    builder.mResInfo = fetch(Match::MatchCoachingSetRequest::Create(
        {.id = MatchCoachingDef::GO_GET_GOAL, .category = GameDef::MATCH_CATEGORY_SCHE_LEAGUE}));
}
// This screen and the next show the same list of cups, and each asks for it anew.
SAMPLE(AutoSetting::Builder) { builder.mCupInfoList = fetch(Match::MatchCupListForAutoSettingRequest::Create())->cup_info_list; }
SAMPLE(AutoSetting_Cup::Builder) {
    builder.mCupInfoList = fetch(Match::MatchCupListForAutoSettingRequest::Create())->cup_info_list;
}

// ---- Squad numbers

static void fillForClub(SquadNumberState& state) {
    // Takes the part of a builder that the squad number screens share, and makes its model from a
    // new answer, which the national team's variant can then rewrite.
    state.mModel = New<UniformNumberEditModel>(fetch(Team::TeamPlayerUniformNumberMenuRequest::Create()));
    state.mNum = 10;
}

static void fillForNationalTeam(SquadNumberState& state) {
    // Starts from the club's answer and reshapes it: the players and numbers of the active deck
    // move up to the top level, and the decks go away.
    fillForClub(state);
    auto& data = *state.mModel->Data;
    // The active deck is counted from 1 and the list from 0, so deck 1 is decks[0]. The deck is
    // fetched before the next line drops the list; afterwards it couldn't be reached any more.
    auto deck = data.decks[data.active_deck_idx - 1];
    data.decks = nullptr;  // there are none for the national team
    data.player_detail_list = deck->player_detail_list;
    data.player_number_list = deck->player_number_list;
    // Goes with the missing decks: no places are left for reserves.
    data.reserve_max = 0;
}

SAMPLE(UniformNumberEditSelect::Builder) { fillForClub(builder); }
SAMPLE(UniformNumberEditConfirm::Builder) {
    fillForClub(builder);
    // The player comes from player() and not from the menu's answer; the number to give him was
    // set by fillForClub.
    builder.mPlayer = player();
}
SAMPLE(UniformNumberEditOverwriteConfirm::Builder) {
    fillForClub(builder);
    builder.mPlayer = player();
}
SAMPLE(NationalUniformNumberEditTop::Builder) { fillForNationalTeam(builder); }
SAMPLE(NationalUniformNumberEditSelect::Builder) { fillForNationalTeam(builder); }

}  // namespace Palvo::Samples
