#pragma once

#include "scenes/nurture/Run.h"
#include "widgets/MultiIconAbility.h"

// How the screens of the star challenge show what the trainee can learn, and what it costs.
namespace Palvo::Scenes::StarChallenge {

using Shared::MultiIconAbility;

void ShowNurtureData(const Lesson& lesson);  // opens its detail
// A long press opens its detail, and so does a tap that has nothing else to do.
void ShowLesson(MultiIconAbility& icon, const Lesson& lesson, const Callback<>& click = {});
const char* WordOfKind(int kind);  // in the keys of texts

// Asks whether points shall be spent.
struct SpendView : DaskExtensions::ViewBase {
    ELEMENT(Label, mInfoTxt);
    ELEMENT(MultiIconAbility, mAbilityIcon);
    ELEMENT(Label, mPosPtTxt, text("event_starchallenge_common_points_held"));
    ELEMENT(Label, mPosPtValue);
    ELEMENT(Label, mNeedPtTxt, text("event_starchallenge_common_points_needed"));
    ELEMENT(Label, mNeedPtValue);
    ELEMENT(Label, mNoticeTxt, note);
    ELEMENT(Button, mConfirmBtn, text("common_confirm"));
    ELEMENT(Button, mCancelBtn, text("common_cancel"));

    void Show(const String& question, const Lesson& lesson, int held, int cost, const String& notice = {});
};

}  // namespace Palvo::Scenes::StarChallenge
