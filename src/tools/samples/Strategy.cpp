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

template <class Builder>
static void ofTeam(Builder& builder) {
    builder.mModel = team();
    builder.mModel->ClearGameGuide(Builder::kSceneId);
    if constexpr (requires { builder.mGamePlanType; }) builder.mGamePlanType = 1;
}

SAMPLE(Formation::Builder) { ofTeam(builder); }
SAMPLE(FormationCombo::Builder) { ofTeam(builder); }
SAMPLE(Tactics::Builder) { ofTeam(builder); }
SAMPLE(PositionEdit::Builder) { ofTeam(builder); }
SAMPLE(Role::Builder) { ofTeam(builder); }
SAMPLE(Keyman::Builder) { ofTeam(builder); }
SAMPLE(GamePlanTimingSelect::Builder) { ofTeam(builder); }
SAMPLE(GamePlanChangeTypeSelect::Builder) { ofTeam(builder); }

SAMPLE(GamePlanFormationPlayerSelect::Builder) {
    ofTeam(builder);
    builder.mFomationId = 7;
}

SAMPLE(GamePlan::Builder) {
    ofTeam(builder);
    auto deck = builder.mModel->ActiveDeck();
    auto& plan = *deck->gameplan_list[0];
    plan.f_act = plan.timing = 1;
    plan.form_id = 7;
    plan.types = {1, 4};
    plan.puids = {{deck->player_uid_list[10], deck->player_uid_list[12]}};
}

SAMPLE(FormationComboDetail::Builder) {
    auto deck = team()->ActiveDeck();
    builder.mFormationComboBase = BaseData::FormationCombo().get(4);
    builder.mCurrentFormationType = deck->formation_id;
    builder.mCurrentTacticsId = deck->tactics_id;
    builder.mFieldPlayers = deck->player_detail_list;
}

SAMPLE(InstructionEffect::Builder) {
    builder.mResInfo = fetch(Match::MatchCoachingSetRequest::Create(
        {.id = MatchCoachingDef::GO_GET_GOAL, .category = GameDef::MATCH_CATEGORY_SCHE_LEAGUE}));
}
SAMPLE(AutoSetting::Builder) { builder.mCupInfoList = fetch(Match::MatchCupListForAutoSettingRequest::Create())->cup_info_list; }
SAMPLE(AutoSetting_Cup::Builder) {
    builder.mCupInfoList = fetch(Match::MatchCupListForAutoSettingRequest::Create())->cup_info_list;
}

// ---- Squad numbers

static Ref<SSvPlayerDetail> ofClub(SquadNumberState& state) {
    state.mModel = New<UniformNumberEditModel>(fetch(Team::TeamPlayerUniformNumberMenuRequest::Create()));
    state.mNum = 10;
    return player();
}

static void ofNationalTeam(SquadNumberState& state) {
    ofClub(state);
    auto& data = *state.mModel->Data;
    auto deck = data.decks[data.active_deck_idx - 1];
    data.decks = nullptr;  // there are none for the national team
    data.player_detail_list = deck->player_detail_list;
    data.player_number_list = deck->player_number_list;
    data.reserve_max = 0;
}

SAMPLE(UniformNumberEditSelect::Builder) { ofClub(builder); }
SAMPLE(UniformNumberEditConfirm::Builder) { builder.mPlayer = ofClub(builder); }
SAMPLE(UniformNumberEditOverwriteConfirm::Builder) { builder.mPlayer = ofClub(builder); }
SAMPLE(NationalUniformNumberEditTop::Builder) { ofNationalTeam(builder); }
SAMPLE(NationalUniformNumberEditSelect::Builder) { ofNationalTeam(builder); }

}  // namespace Palvo::Samples
