// Samples: what each screen of limit breaks, evolution, the nation's awakening and transfer training needs to be opened on its
// own.
#include "model/open/Growth.h"
#include "api/GameDef.h"
#include "api/Grow.h"
#include "api/HumanRsrc.h"
#include "api/MasterPlayer.h"
#include "api/MatchSpNational.h"
#include "api/Views.h"
#include "common/RecordJson.h"
#include "model/BaseData.h"
#include "model/Context.h"
#include "model/features/AthleteDevModel.h"
#include "model/features/Models.h"
#include "model/squad/OrganizationModel.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest;
using namespace Scenes;
namespace Transfer = Scenes::TransferTraining;

// A player who can break his limit and evolve.
static PlayerRef talent() { return player(GameDef::RARITY_SR); }

static Ref<AthleteDevModel> developmentOf(const PlayerRef& one) {
    // The reply is needed for the uniforms and the menu only. The model is built on the record
    // passed in, because player() may have changed its rarity locally, and a detail from the
    // server would not show that.
    auto menu = fetch(Grow::TeamPlayerGrowMenuRequest::Create({.uniq_id = one->uniq_id}));
    constexpr bool kHadChanges = true;
    return New<AthleteDevModel>(one, UniformSettingGroup(menu->uniform), menu, !kHadChanges);
}

static void fillLimitBreak(LimitBreak::TopR4::Builder& builder) {
    builder.mDetail = talent();
    // Built from the record just stored, so the page and its model refer to the same player.
    builder.mModel = developmentOf(builder.mDetail);
}

constexpr int kNotAwoken = 0, kAwokenOnce = 1;

static Ref<OrganizationModel> nationalTeam(int awakeLevel) {
    auto model = team();
    // The country is made up, so the samples do not depend on how far the account has got. The
    // level is set after parsing, since this assignment replaces the whole object.
    model->Data->country =
        wire::fromJson<MatchSpNational::SSvMatchSpNationalCountry>(R"({"country": 1, "level": 29, "awake_group_id": 1})");
    model->Data->country->awake_level = awakeLevel;
    return model;
}

SAMPLE(LimitBreak::TopR4::Builder) { fillLimitBreak(builder); }
// The same filler serves both pages, because this builder can be passed as a TopR4 builder.
SAMPLE(LimitBreak::Top::Builder) { fillLimitBreak(builder); }
SAMPLE(Evolution::Builder) { builder.mModel = developmentOf(talent()); }
SAMPLE(NationalAwakening::Builder) { builder.mModel = nationalTeam(kNotAwoken); }
SAMPLE(NationalAwakeningResult::Builder) { builder.mModel = nationalTeam(kAwokenOnce); }

SAMPLE(LimitBreakPlayerDlg::Builder) {
    builder.mPlayerData = talent();
    builder.mPlayerData->lb_cnt = 2;
    builder.mLimUpCnt = 3;
}

SAMPLE(LimitBreak::Confirm::Builder) {
    // Kept in a local so that the development model, the request and lb_max all concern the same
    // player. A second call of talent() would fetch him again.
    auto one = talent();
    builder.mModel = developmentOf(one);
    builder.mLimitBreakModel = New<LimitBreakModel>(fetch(Grow::TeamPlayerBreakthroughMenuRequest::Create(one->uniq_id)));
    builder.mLimitBreakModel->Set_breakthroughInfo(one->lb_max);
}

SAMPLE(LimitBreak::Result::Builder) {
    builder.mBeforeDetail = talent();
    // Changing the copy leaves the state before as it was: an lb_cnt of 1 stays 1 there and
    // becomes 2 here.
    builder.mAfterDetail = clone(builder.mBeforeDetail);
    ++builder.mAfterDetail->lb_cnt;
}

SAMPLE(EvolutionResult::Builder) {
    builder.mBeforeDetail = talent();
    builder.mAfterDetail = clone(builder.mBeforeDetail);
    // The talent has the SR rarity, so the copy ends up exactly one step above it.
    ++builder.mAfterDetail->rarity;
}

// ---- Transfer training

static Transfer::Menu transferMenu() { return fetch(HumanRsrc::TeamLimitedTransferMenuRequest::Create()); }
static Transfer::Destination club() { return BaseData::Category4().Loandeal.last(); }

static Ref<Transfer::Homecoming> homecoming() {
    auto back = New<Transfer::Homecoming>();
    back->mResponse = transferMenu();
    back->mSlot = back->mResponse->loandeal_slot_list.first();
    // The slot is made to point to the club that the other samples use, so a club can be found for
    // it whatever the server put there.
    back->mSlot->loandeal_id = club()->loandeal_id;
    // The result is written out here instead of requested, so no training has to be finished
    // first. It goes from level 1 to 3 and brings one ability and two parameters.
    back->mResultResponse = wire::fromJson<HumanRsrc::TeamLimitedTransferResultResponse>(R"({"exec_result": {
        "cur_level": 1, "new_level": 3, "new_exp": 220, "ability_id": 184, "param_type_1": 2, "param_val_1": 15,
        "param_grade_1": 3, "param_type_2": 14, "param_val_2": 25, "param_grade_2": 5}})");
    // One record goes into both places, so the earlier results written below show up in the player
    // and in the reply alike.
    back->mPlayerDetail = back->mResultResponse->player_detail = talent();

    // What earlier trainings have brought him, which the new one may replace.
    for (auto& earlier : back->mPlayerDetail->loan_ress) {
        earlier->loan_id = earlier->slot_idx();  // each in another club, whichever it is
        // Differs from the 184 of the new result, so the old and the new ability can be told apart
        // when one is to replace the other.
        earlier->abi_id = 182;
        earlier->pms = {{1, 10, 2}, {3, 5, 1}};  // two parameters: type, value, grade
    }
    return back;
}

SAMPLE(Transfer::ClubSelect::Builder) { builder.mPlayerDetail = squad().last(); }
SAMPLE(Transfer::Result::Builder) { builder.mHomecoming = homecoming(); }
SAMPLE(Transfer::Overwrite::Builder) { builder.mHomecoming = homecoming(); }
SAMPLE(Transfer::ReturnItemDialog::Builder) {
    // The dialog wants plain items, so each is taken out of its time item, in the same order.
    builder.item_list = transferMenu()->timeitem_list.map([](auto& one) { return one->item; });
}

SAMPLE(Transfer::AllReady::Builder) {
    builder.mPlayerDetail = talent();
    builder.mRespCache = transferMenu();
    builder.mSlot = builder.mRespCache->loandeal_slot_list.first();
    builder.mLoandeal = club();
}

SAMPLE(TransferTrainingRegistrationResult::Builder) {
    builder.mPlayerDetail = talent();
    builder.mLoandeal = club();
}

// The difference is 3600 seconds, so the dialog shows a shortening by one hour, from 2:46:40 to
// 1:46:40.
constexpr int kSecondsLeft = 10000, kAfterShortening = 6400;

SAMPLE(Transfer::TimeShortening::Builder) {
    auto menu = transferMenu();
    builder.mTimeItemList = menu->timeitem_list;
    builder.mLoandealSlot = menu->loandeal_slot_list.first();
    // end_tm is a point in time, not a duration, so the seconds left are added to the server's
    // clock. At a server time of 50000 the training would end at 60000.
    builder.mLoandealSlot->end_tm = int(Context::serverTm()) + kSecondsLeft;
}

SAMPLE(Transfer::TimeShorteningDialog::Builder) {
    builder.mBeforeTime = kSecondsLeft;
    builder.mAfterTime = kAfterShortening;
}

}  // namespace Palvo::Samples
