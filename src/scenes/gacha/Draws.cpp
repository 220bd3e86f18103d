#include "scenes/gacha/Draws.h"

#include "api/Gacha.h"
#include "api/GameDef.h"
#include "api/HumanRsrc.h"
#include "api/Player.h"
#include "api/Prize.h"
#include "api/Tutorial.h"
#include "engine/Log.h"
#include "engine/T.h"
#include "framework/scene/Manager.h"
#include "model/Tutorial.h"
#include "model/features/GachaModel.h"
#include "model/open/Development.h"
#include "scenes/gacha/StageSequence.h"
#include "shell/scene/Base.h"
#include "ui/Sound.h"

namespace Palvo::Scenes::Gacha {

using namespace HttpRequest;
using namespace HttpRequest::HumanRsrc;
using RORUR::Scene::Manager;

int PlayCue(se_gacha cue) { return Sound::PalvoSound::Play(kCueSheet, int(cue) + 1); }  // the sheet counts from 1

bool isDuringGachaTut() { return Base::Tutorial::Manager::IsTutorialChapter(Base::Tutorial::Manager::Home_Before_Gacha); }

int CostOf(const SSvGachaButtonInfo& button) { return button.is_multi >= 1 ? button.point * button.multi_num : button.point; }

int HeldCount(int itemId, const HeldItems& items) {
    auto* held = items.find([&](auto& item) { return item->id == itemId; });
    return held ? (*held)->num : 0;
}

String AmountText(int pointType, bool isBox, bool isManager, const String& number) {
    if (pointType == GameDef::GACHA_POINT_TYPE_CP) return T("gacha_value_cp", number);
    if (pointType == GameDef::GACHA_POINT_TYPE_COIN) return T("gacha_value_coin", number);
    if (pointType != GameDef::GACHA_POINT_TYPE_TICKET) return nullptr;
    return T(isBox ? "gacha_value_boxticket" : isManager ? "gacha_value_headcoach_ticket" : "gacha_value_pticket", number);
}

Ref<SSvPlayerDetail> PlayerOf(const SSvGachaPrizeResult& entry) {
    if (entry.player) return entry.player;
    if (entry.player_inbox) return entry.player_inbox;               // who went to the present box
    return entry.ring_player ? entry.ring_player->player : nullptr;  // who became medals
}

void OpenPlayer(const Ref<SSvPlayerDetail>& player, const UniformSettingGroup& kits) {
    auto detail = New<AthleteDevelopmentTop2pt2::Builder>();
    detail->mPlayerDetail = player;
    detail->mUniformSettingGroup = kits;
    detail->mOwnPlayer = player->uniq_id > 0;  // not if he went to the present box or became medals
    detail->ChangeScene();
}

// ---- Drawing

void GachaConfirmationDialog(Scene::Base& scene, const Offer& offer, const Callback<const Ref<wire::Record>&>& finished) {
    auto dialog = New<GachaConfirmation::Builder>();
    dialog->mGachaInfo = offer.button;
    dialog->mItemList = offer.items;
    dialog->mGachaData = offer.gacha;
    dialog->mIsManager = offer.isManager;
    if (offer.tellsOfDuplicates) dialog->mConfirmTxtLocaleKeyOverwrite = "gacha_assist_manager_confirmation_warning";
    dialog->mBtnGachaCb = bind(&scene, [scene = &scene, offer, finished](int gachaId) {
        auto done = [finished](auto reply) { finished(reply); };
        if (isDuringGachaTut()) return scene->AddIndependentJob(Tutorial::TutorialV3GachaExecRequest::Create(), done);
        auto request = GachaExecRequest::Create({.id = gachaId, .multi = offer.button->is_multi, .clean_box = 0});
        scene->AddIndependentJob(request, done, {.stays = true});
    });
    dialog->AddScene();
}

static void StartGachaSequence(AgainFrom from, const GachaResult::Builder& last, const Ref<GachaExecResponse>& reply) {
    ApplyReply(*reply);
    last.mRespSet(reply);  // the gacha's own page takes it over, too
    auto next = New<GachaResult::Builder>(last.mKind);
    next->mOneMoreGachaInfo = {
        reply->onemore_button ? reply->onemore_button : last.mOneMoreGachaInfo.mGachaInfo, reply->item_list};
    next->mResult = reply->result;
    next->mBonusData = reply->next_gacha;
    next->mBackSceneCb = last.mBackSceneCb;
    next->mRespSet = last.mRespSet;
    next->mUniformSettingGroup = last.mUniformSettingGroup;
    next->mIsAfterReveal = last.mKind == GachaResult::Builder::Players;

    // After a bonus, managers are there at once; all others come after a pause or a reveal.
    if (from == AgainFrom::TotalBonus && last.mKind == GachaResult::Builder::Managers) return next->ChangeSceneNoReturn();

    constexpr bool kOpensScoutListFirst = true;
    GachaTop::GachaStageSequence::Create().StartFlow(reply->result, reply->skit, unbound([next] { next->ChangeSceneNoReturn(); }),
        !kOpensScoutListFirst, next->mUniformSettingGroup);
}

void DrawOnceMore(Scene::Base& scene, AgainFrom from, const Ref<GachaResult::Builder>& last, const Callback<>& onDrawn) {
    auto& [button, items] = last->mOneMoreGachaInfo;
    if (!button) return logError("please provide one more gacha info!!");
    Offer offer{
        .button = button, .items = items, .gacha = last->mBonusData, .isManager = last->mKind == GachaResult::Builder::Managers};
    if (from == AgainFrom::TotalBonus) offer.tellsOfDuplicates = false;  // that page asks the same for players and managers
    GachaConfirmationDialog(scene, offer, unbound([from, last, onDrawn](const Ref<wire::Record>& reply) {
        onDrawn();
        StartGachaSequence(from, *last, reply.as<GachaExecResponse>());
    }));
}

// ---- Leaving

// The builder of the page that going back leads to; none if it is of another class.
template <class Builder>
static Ref<Builder> builderBelow() {
    auto entry = Manager::Peek();
    return entry ? entry->arg.get<Object>().template as<Builder>() : nullptr;
}

void LeaveResult(GachaResult::Builder& result, const Callback<>& goBack) {
    if (auto detail = builderBelow<Detail::Builder>()) {
        if (result.mOneMoreGachaInfo.mItems) detail->mModel->Data->item_list = result.mOneMoreGachaInfo.mItems;
        goBack();
    } else {
        New<GachaHome::Builder>()->ChangeSceneNoReturn();
        // Takes the draw's skit off the return stack. This sequence has a name of its own, since IsRunning() would otherwise
        // take it for a reveal.
        GachaTop::GachaStageSequence::Create("StartRemovingDetailFromStack").StartRemovingDetailFromStack({});
    }
    result.mBackSceneCb();  // tells that the user has left the result
}

void LeaveExchange(const Callback<>& goBack) {
    if (builderBelow<GachaHome::Builder>()) return goBack();

    // The list opens anew, so the gacha's own screen and the former list must not be returned to.
    if (builderBelow<Detail::Builder>()) {
        Manager::Pop();
        if (builderBelow<GachaHome::Builder>()) Manager::Pop();
    }
    auto home = New<GachaHome::Builder>();
    home->mInitTabIndex = GachaHome::TabIndex::TICKET;
    home->ChangeSceneNoReturn();
}

}  // namespace Palvo::Scenes::Gacha
