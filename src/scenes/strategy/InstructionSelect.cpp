// What the team is told before a match. Whoever opened the window sends it.
#include "api/MasterMatch.h"
#include "engine/ui/Kit.h"
#include "model/BaseData.h"
#include "model/open/Match.h"
#include "shell/scene/Screen.h"
#include "ui/Buttons.h"

namespace Palvo::Scenes::InstructionSelect {
namespace {

using HttpRequest::Common::SSvMatchCoachingBase;

// Offers the instructions of the master data, marks the one that holds, and reports a tapped one
// to the opener by its id. Show() gathers the rows, and FillSlots() has Fill() dress each used
// slot and arm its toggle. The choice travels only through the builder's callback, so the close
// button leaves without reporting anything.
struct InstructionData : Component, OwnLook {
    ELEMENT(Image, mIcon);
    ELEMENT(Label, mLblTxt);
    ELEMENT(Label, mInfoTxt);
    ELEMENT(ToggleNoReactIsOn, mSetTglPi, span(.26f));
    void Dress() override;
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("league_top_instruction_title"));
    ELEMENT(InstructionData[5], mInstructionDatas);
    ELEMENT(Button, mCloseBtnPi, text("common_close"), wayOut);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        // The order of the table is kept here, and it matters: Fill() marks the entry at index 0
        // when no valid choice exists.
        Array<Ref<SSvMatchCoachingBase>> all(0);
        for (auto& [_, row] : BaseData::MatchCoaching()) all.add(row);
        FillSlots(mView->mInstructionDatas, all, bind(this, &Scene::Fill));
        mView->mCloseBtnPi->onClick = bind(this, &Scene::Close);
    }

    void Fill(InstructionData& row, SSvMatchCoachingBase& instruction, int index) {
        // Until the user has chosen, the first instruction holds.
        bool isKnown = bool(BaseData::MatchCoaching().get(mBuilder->mSelectedID));
        // An id that is missing from the master data counts as no choice, so the mark falls on
        // index 0. If the id is known, say 3, the row whose id is 3 is marked, wherever it stands.
        bool isSet = isKnown ? instruction.id == mBuilder->mSelectedID : index == 0;
        row.mLblTxt->SetText(instruction.name);
        row.mInfoTxt->SetText(instruction.info);
        row.mIcon->SetColor(isSet ? palette::kGold : palette::kAccent);
        row.mSetTglPi->SetIsOnWithoutNotify(isSet);
        row.mSetTglPi->SetText(T(isSet ? "league_top_option_setting" : "league_top_option_set"));
        // The id is copied into the handler, which runs long after Fill() has returned and so must
        // not hold on to its reference parameter.
        row.mSetTglPi->SetOnClick(bind(this, [this, id = instruction.id] {
            // The rows share this one callback in the builder, so taking it out disarms the
            // toggles of the other rows too.
            auto set = std::exchange(mBuilder->mSetInstructionCb, {});  // a second tap, while the window closes, sets nothing
            set(id);
            Close();
        }));
    }
};

// ---- Looks

void InstructionData::Dress() {
    using namespace engine::kit;
    row(plate(node(), kPanel), {.x = 14, .y = 12}, 14);
    sized(mIcon, 64, 64);
    mIcon->SetColor(kAccent);
    mIcon->SetShape({.radius = 32, .icon = "bullhorn", .iconShare = .5f, .iconColor = kWhite});
    Node& words = column(box(node()), {}, 2);
    put(words, mLblTxt, mInfoTxt);
    room(words, {.width = 300, .growX = 1});
    say(mLblTxt, 28, kInk, kLeft);
    mInfoTxt->SetStyle(text(22, kFaint, kLeft));
    // This must come after the box for the words has been made, since a new child goes to the end
    // and would otherwise stand right of the toggle.
    mSetTglPi.node()->SetSiblingIndex(node().childCount() - 1);  // right of the words
    sized(mSetTglPi, 160, 72);
}

SCREEN("Prefabs/Match/win_instruction_selection")

}  // namespace
}  // namespace Palvo::Scenes::InstructionSelect
