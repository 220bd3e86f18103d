/*
 * Keeps the records that the hub shows in step with the model that trains the player, and answers
 * questions about him from them. Each notification of the model given to SetModel() replaces the
 * shown record, then his entry in the list, and only then runs the caller's callbacks.
 */
#include "model/open/Development.h"

#include "api/EventNurture.h"
#include "api/GameDef.h"
#include "api/Grow.h"
#include "api/Player.h"
#include "model/Context2.h"
#include "model/ext/Cards.h"
#include "model/features/AthleteDevModel.h"

namespace Palvo::Scenes::AthleteDevelopmentTop2pt2 {

using PALVO::Server::Define::GameDef;

// Skips null entries, and doesn't add a player who isn't in the list yet.
void Builder::UpdateDetailList(const Player& player) {
    for (auto& entry : mPlayerDetailList)
        if (entry && entry->uniq_id == player->uniq_id) entry = player;
}

// Null entries are dropped as well, not just the player with this id.
void Builder::RemoveDetailList(int64_t uniqId) {
    mPlayerDetailList = mPlayerDetailList.where([&](auto& entry) { return entry && entry->uniq_id != uniqId; });
}

void AthleteDevBuilder::SetModel(const Ref<AthleteDevModel>& model) {
    mModel = model;
    model->Observers += bind(this, [this] {
        // The record and the list come first, so that callbacks that read this builder find the
        // new state.
        mPlayerDetail = mModel->Data->player_detail;
        UpdateDetailList(mPlayerDetail);
        mOnChanged();
        mSetDirty4SkillInheritance();
        constexpr auto kNobodyUsedUp = nullptr;
        mADev_PlayerDetailUpCb(*mModel, kNobodyUsedUp);
    });
}

Player Builder::ConvDetail() const {
    // A full record wins over a display card. With neither, the result is null.
    if (mPlayerDetail || !mPlayerDetailDisp) return mPlayerDetail;
    return HttpRequest::ExtToPlayerDetail(mPlayerDetailDisp);
}

bool Builder::isStarChallenge() const {
    bool isFetched = mPlayerDetail || mPlayerDetailDisp;
    if (!isFetched) return bool(mStarChallengeFinalInfo);  // with it, the server is asked for the trainee of the star challenge
    int cardType = mPlayerDetail ? mPlayerDetail->d_type : mPlayerDetailDisp->d_type;
    return cardType == GameDef::PLAYER_DATA_TYPE_TRAINING;
}

bool Builder::IsStarChanllengeTrainingPlayer() const {
    auto& event = Context2::GetStarChallengeHeaderInfo();
    // The id in Context2 goes first; the one kept in the builder counts only while Context2 has no
    // player.
    int64_t trained = event && event->player_detail ? event->player_detail->uniq_id : mStarChallengePlayerUid;
    return mPlayerDetail && isStarChallenge() && mPlayerDetail->uniq_id == trained;
}

}  // namespace Palvo::Scenes::AthleteDevelopmentTop2pt2
