// Tells that another agent has taken over, because the contract of the last one has run out.
#include "api/SecondMode.h"
#include "engine/ui/Kit.h"
#include "model/open/SecondCareer.h"
#include "shell/scene/Screen.h"
#include "ui/Sound.h"
#include "widgets/cards/ManagerDetailShield.h"

namespace Palvo::Scenes::AgentAutoChange {
namespace {

struct View : DaskExtensions::ViewBase, OwnLook {
    ELEMENT(Label, mTitleTxt, text("zizav_agent_auto_change_title"));
    ELEMENT(Label, mInformationTxt, text("zizav_agent_auto_change_information"));
    ELEMENT(Label, mBeforeTxt, text("zizav_agent_auto_change_before"));
    ELEMENT(ManagerDetailShield, mOldAgent);
    ELEMENT(Label, mAfterTxt, text("zizav_agent_auto_change_after"));
    ELEMENT(ManagerDetailShield, mNewAgent);
    ELEMENT(Button, mCloseBtn, text("common_close"), wayOut);

    void Dress() override;

    void AnimInEnd() override {
        // The base class ends its own part of the animation first, and only then the sound marks
        // the arrival of the new agent.
        ViewBase::AnimInEnd();
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_ITEM_GET2);
    }
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        ShowAgent(*mView->mOldAgent, mBuilder->mOldAgentInfo);
        ShowAgent(*mView->mNewAgent, mBuilder->mNewAgentInfo);
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }

    static void ShowAgent(ManagerDetailShield& card, const Ref<HttpRequest::SSvZMAgentInfo>& agent) {
        // Either agent may be missing from the builder. His card is then hidden and left unfilled,
        // so PopulateData() is only called with an agent.
        card.SetActive(bool(agent));
        if (agent) card.PopulateData(agent);
    }

    // Leaves without a result, but hands on the step that whoever opened the window has put into
    // the builder.
    void OnBack2PreviousScene() override { CloseWith(kNoResult, mBuilder->mCloseStepNext); }
};

// ---- Looks

void View::Dress() {
    using namespace engine::kit;
    Node& sheet = put(window(node()), mTitleTxt);
    say(mTitleTxt, 38);

    Node& pair = row(box(sheet), {}, 24);
    // Builds one half of the pair: a caption above a card. Both halves come from here and so keep
    // the same sizes, and only the colour of the caption tells old from new. The calls below also
    // set the order from left to right: old agent, arrow, new agent.
    auto side = [&](auto& caption, auto& agent, Color color) {
        put(column(box(pair)), caption, agent);
        say(caption, 26, color);
        sized(agent, 210, 284);
    };

    side(mBeforeTxt, mOldAgent, kSoft);
    Node& arrow = box(pair);
    paint(arrow, kWhite, {.fill = kNothing, .icon = "arrow-right", .iconShare = .9f, .iconColor = kGold});
    room(arrow, {.width = 64, .height = 64});
    side(mAfterTxt, mNewAgent, kGold);

    // Added after the pair, so that the explanation and the button stand below the cards.
    put(sheet, mInformationTxt, mCloseBtn);
    mInformationTxt->SetStyle(text(26, kWhite, kCenter));
    room(*mCloseBtn.node(), {.width = 300, .height = kControl, .growX = 1});
}

SCREEN("Prefabs/Home/win_zizav_agent_autochange")

}  // namespace
}  // namespace Palvo::Scenes::AgentAutoChange
