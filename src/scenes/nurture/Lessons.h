#pragma once

#include "scenes/nurture/Run.h"
#include "widgets/MultiIconAbility.h"
#include "widgets/Price.h"
#include "widgets/SmallControls.h"
#include "widgets/StudyAbroadResult.h"

// How the screens of the star challenge show what the trainee can learn, and what it costs.
namespace Palvo::Scenes::StarChallenge {

using Shared::MultiIconAbility;

void ShowNurtureData(const Lesson& lesson);  // opens the detail of the lesson
// A long press on the icon opens the detail of the lesson, and so does a tap that has nothing else to do.
void ShowLesson(MultiIconAbility& icon, const Lesson& lesson, const Callback<>& click = {});
void ShowLessonOnly(MultiIconAbility& icon, const Lesson& lesson);  // does nothing on a tap

// How the screens tell of a kind of lesson, and what they send about it. A Lesson has its kind in `d_type`, and in `d_id` the
// ability, skill or buff; the calls name it by its `base_id`. A slot is a Lesson as well: the one that it holds.
struct LessonKind {
    using Request = Ref<RORUR::Http::Request>;
    const char *listTitle, *listInfo, *learntTitle, *learntInfo;  // keys of texts
    Request (*askForOffers)();
    // `skip` is 1 when the user learns nothing.
    Request (*take)(int id, int skip);
    Request (*askForPending)();                              // for the lesson that has found no free slot
    Request (*overwrite)(int category, int slot, int skip);  // `category`: 1 for the trainee's own slots, 2 for inherited ones
};
const LessonKind& KindOf(int type);  // `type` is an EVENT_NURTURE_LEARN_TYPE
// The slots that a lesson can take, from the reply to askForOffers or askForPending.
Array<Lesson> SlotsIn(const wire::Record& reply);

void ShowPrice(Shared::PricedButton& button, int points, bool canPay);
void LayCover(const engine::ElementBase& cover);  // over a card, for what can't be paid

constexpr bool kInStarChallenge = true;  // for StudyAbroadResult::Show()
// The bonus of a challenge, from any reply that tells it. It is shown like what a player brings home from training abroad.
PlayerDetailTop::StudyAbroadResult::Fresh BonusOf(const wire::Record& reply);

// Asks whether points shall be spent.
struct SpendView : DaskExtensions::ViewBase {
    ELEMENT(Label, mInfoTxt);
    ELEMENT(MultiIconAbility, mAbilityIcon);
    ELEMENT(Label, mNoticeTxt, note);
    ELEMENT(Shared::Price, mPrice);
    ELEMENT(Button, mConfirmBtn, text("common_confirm"));
    ELEMENT(Button, mCancelBtn, text("common_cancel"), wayOut);

    void Show(const String& question, const Lesson& lesson, int held, int cost, const String& notice = {});
};

}  // namespace Palvo::Scenes::StarChallenge
