/*
 * Holds one reply on what can be drawn and updates it after each draw or box reset. SetResponse
 * fills gaps in the newer reply before taking it over, and the two getters then search the lists
 * in Data.
 */
#include "model/features/GachaModel.h"

#include "api/Gacha.h"
#include "api/HumanRsrc.h"
#include "api/Tutorial.h"
#include "model/Tutorial.h"

namespace Palvo {

using namespace HttpRequest;
using Gachas = Array<Ref<SSvGacha>>;

GachaModel::GachaModel(const Ref<wire::Record>& reply)
    : ReplyModel(ReplyAs<HumanRsrc::GachaResponse>(reply)), mUniformSettingGroup(Data->uniform) {}

void GachaModel::SetResponse(const Ref<wire::Record>& reply) {
    // The reset of a box brings no draw, so the last `result` stays.
    if (!reply.as<HumanRsrc::GachaBoxLineupResetResponse>()) result = ReplyAs<HumanRsrc::GachaExecResponse>(reply);
    // When the reply to a draw doesn't say what can be drawn next, nothing has changed.
    if (auto draw = reply.as<HumanRsrc::GachaExecResponse>(); draw && !draw->gacha_list) draw->gacha_list = Data->gacha_list;
    if (auto tutorialDraw = reply.as<Tutorial::TutorialV3GachaExecResponse>()) {
        Base::Tutorial::Manager::SetSkits(tutorialDraw->tutorial_skit_list);
        Data->ticket_gacha_list = nullptr;  // the tutorial has only one draw, which has been used now
    }
    // This comes last because the reply must already have its gacha_list filled in from Data.
    Take(*reply, Money::AtOnce);
}

static Ref<SSvGacha> find(const Gachas& gachas, auto test) {
    auto* gacha = gachas.find(test);
    return gacha ? *gacha : nullptr;
}

Ref<SSvGacha> GachaModel::GetGacha(int gachaId) const {
    auto isIt = [&](auto& one) { return one->gacha_id == gachaId; };
    auto found = find(Data->gacha_list, isIt);
    // An id that is in both lists gives the entry of gacha_list.
    return found ? found : find(Data->ticket_gacha_list, isIt);
}

Ref<SSvGacha> GachaModel::GetBoxGacha(int gachaId) const {
    return find(Data->ticket_gacha_list, [&](auto& gacha) {
        // The ids of the buttons count here: a box with buttons for 51 and 52 is found by either.
        return gacha->is_box == 1 && gacha->button_list.find([&](auto& button) { return button->gacha_id == gachaId; });
    });
}

}  // namespace Palvo
