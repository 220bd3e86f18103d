#pragma once

#include "model/open/Gacha.h"
#include "ui/Cues.h"

namespace wire {
class Record;
}
namespace Palvo::Scene {
class Base;
}
namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
namespace HumanRsrc {
struct SSvGachaPrizeResult;
}
}  // namespace Palvo::HttpRequest

// What the gacha screens share: prices, the way from a button to the server, and the ways back.
namespace Palvo::Scenes::Gacha {

inline constexpr const char* kCueSheet = "se_gacha";
int PlayCue(se_gacha cue);  // returns the channel

bool isDuringGachaTut();                                    // whether the tutorial has come to its draw
int CostOf(const HttpRequest::SSvGachaButtonInfo& button);  // the cost of one press
int HeldCount(int itemId, const HeldItems& items);
// The amount with its icon; none when it is free. For tickets, `isBox` and `isManager` tell which kind they are.
String AmountText(int pointType, bool isBox, bool isManager, const String& number);
// The player who was drawn; none when it is something else.
Ref<HttpRequest::SSvPlayerDetail> PlayerOf(const HttpRequest::HumanRsrc::SSvGachaPrizeResult& entry);
void OpenPlayer(const Ref<HttpRequest::SSvPlayerDetail>& player, const UniformSettingGroup& kits);

struct Offer {
    GachaButtonRef button;
    HeldItems items;
    GachaRef gacha;
    bool isManager = false;
    bool tellsOfDuplicates = isManager;  // whether the question says what becomes of a manager whom the user has already
};
// Asks the user, and then the server. `finished` gets the reply of the draw, which in the tutorial is of another class.
void GachaConfirmationDialog(Scene::Base& scene, const Offer& offer, const Callback<const Ref<wire::Record>&>& finished);

// Where the button is that draws once more: on the result, or on the page that shows the bonus for a total number of draws.
enum class AgainFrom { Result, TotalBonus };
// Asks the user, draws again, calls `onDrawn`, and opens the next result.
void DrawOnceMore(Scene::Base& scene, AgainFrom from, const Ref<GachaResult::Builder>& last, const Callback<>& onDrawn);
// `goBack` is called if the gacha's own screen lies below; otherwise the list of gachas opens.
void LeaveResult(GachaResult::Builder& result, const Callback<>& goBack);
// `goBack` is called if the list of gachas lies below; otherwise it opens, on its tickets.
void LeaveExchange(const Callback<>& goBack);

}  // namespace Palvo::Scenes::Gacha
