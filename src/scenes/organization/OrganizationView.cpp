#include "scenes/organization/OrganizationView.h"

#include "engine/ui/Kit.h"
#include "model/ClManagerData.h"
#include "model/ext/ParamTexts.h"

namespace Palvo::Scenes::OrganizationTop {

using namespace engine::kit;

void View::ShowNote(const String& text) {
    mNoteTxt->SetText(text);
    mNoteGo->SetActive(!text.empty());
}

void View::ShowAssistantEffect(const Ref<ClManagerData>& assistant) {
    mAssistantTag->SetActive(bool(assistant));
    if (!assistant) return;
    String text = T("organization_top_assistant_effect");
    for (auto& buff : assistant->AssistantBuffList) text = text + "\n" + HttpRequest::GetParamUpString(buff.mType, buff.mValue);
    mAssistantEffect->SetText(text);
}

void View::EnableBtns(bool enable) {
    Node& summary = *mInfoButtons->mDeckInfo.node();
    mField->EnableBtns(enable);

    // Below the pitch and above the summary, all grows pale.
    std::vector<Node*> groups = {mLowerBtns.get()};
    for (auto& part : mInfoButtons.node()->children())
        if (part.get() != &summary) groups.push_back(part.get());
    for (Node* group : groups) {
        auto& buttons = *group->GetOrAddComponent<GroupAlpha>();
        constexpr float kPale = .4f;
        buttons.SetAlpha(enable ? 1 : kPale);
        buttons.SetBlocksRays(enable);  // false: fingers go through them
    }

    // The summary can still be read, and the cards of the two players over it can be touched.
    for (auto& part : summary.children())
        if (part.get() != mPanels.node()) part->GetOrAddComponent<GroupAlpha>()->SetBlocksRays(enable);
}

// ---- Looks

static constexpr float kToolHeight = 84;

void View::dressNote(Node& sheet) {
    put(sheet, mNoteGo, mSupportPanel, mRoomMatchRsltSection);
    put(row(plate(*mNoteGo.node()), {.x = 16, .y = 8}, kGap), mDivisionIcon, mNoteTxt, mDeadlineTxt);
    sized(mDivisionIcon, 56, 56);
    mNoteTxt->SetStyle(text(24, kWhite, kCenter, kBold));
    room(*mNoteTxt.node(), {.width = 300, .growX = 1});
    say(mDeadlineTxt, 22, kGold, kRight);
    room(*mDeadlineTxt.node(), {.width = 250});
    // These are hidden until the screen shows those that its mode needs.
    for (Node* part :
        {mNoteGo.node(), mDivisionIcon.node(), mDeadlineTxt.node(), mSupportPanel.node(), mRoomMatchRsltSection.node()})
        part->SetActive(false);
}

void View::dressButtons(Node& sheet) {
    put(sheet, mLowerBtns);
    column(*mLowerBtns.node());
    put(row(box(*mLowerBtns.node(), "Tools"), {}, 8), mPlans, mSwitchBtn, mDetailBtn, mReserveBtn, mAutoOrgBtn);
    put(row(box(*mLowerBtns.node(), "Ends"), {}, 8), mCancelBtn, mDeckCopyBtn, mEndOrgBtn);

    // The title and the switch are together as high as a button, so that the pitch keeps its size.
    constexpr float kTitleHeight = 18;
    put(column(*mPlans.node(), {}, 0, kCenter), mABPosTitle, mABPosType);
    say(mABPosTitle, 16, kSoft);
    sized(mABPosTitle, 140, kTitleHeight);
    sized(mABPosType, 140, kToolHeight - kTitleHeight);

    for (auto* tool : {&mSwitchBtn, &mDetailBtn, &mReserveBtn}) {
        Button& button = **tool;
        auto& ground = *button.node().GetComponent<Image>();
        ground.SetColor(kRaised);
        ground.SetShape({.radius = kRound, .border = 2, .borderColor = faded(kSoft, .3f)});
        room(button.node(), {.width = 108, .height = kToolHeight, .minWidth = 108, .minHeight = kToolHeight, .growX = 1});

        button.node().GetComponent<LayoutGroup>()->SetPadding({.top = 6, .bottom = 4, .x = 4});
        button.node().GetComponent<LayoutGroup>()->SetSpacing(0);

        constexpr bool kAlsoInactive = true;
        for (Image* picture : button.node().GetComponentsInChildren<Image>(kAlsoInactive))
            if (&picture->node() != &button.node())
                room(picture->node(), {.width = 34, .height = 34, .minWidth = 34, .minHeight = 34});

        TextStyle style = button.label()->style();
        style.size = 18;
        style.maxSize = 18;
        style.minSize = 14;
        style.bestFit = true;
        style.wrap = false;
        button.label()->SetStyle(style);
    }

    put(*mReserveBtn.node(), mReserveBadge);
    room(*mAutoOrgBtn.node(), {.width = 200, .height = kToolHeight, .growX = 1});
    for (auto* end : {&mDeckCopyBtn, &mCancelBtn, &mEndOrgBtn}) {
        room(*end->node(), {.width = 240, .height = 76, .growX = 1});
        hide(*end);  // until the screen offers it
    }
}

// Lays the node over another one, which it covers.
static Node& cover(Node& node, Node& below) {
    node.SetParent(&below);
    node.GetOrAddComponent<LayoutElement>()->SetIgnoreLayout(true);
    node.Fill();
    return node;
}

void View::Dress() {
    veil(node());
    Node& sheet = page(node());
    sheet.GetComponent<LayoutGroup>()->SetPadding({.top = 12, .bottom = 24, .x = 14});  // the footer's tabs have notes above them
    sheet.GetComponent<LayoutGroup>()->SetSpacing(10);
    dressNote(sheet);
    put(sheet, mInfoButtons, mField);
    dressButtons(sheet);

    // The two players lie over the coaches, so that the radar beside them and the whole pitch stay in sight.
    cover(*mPanels.node(), *mInfoButtons->mDeckInfo.node()).SetOffsetMin({Organization::DeckInfo::kRadar.x + 20, 0});
    mPanels.node()->GetComponent<Image>()->SetCatchesRays(true);  // or a tap beside their cards would reach the coaches
    put(*mField.node(), mAssistantTag);
    Node& tag = dock(*mAssistantTag.node(), {0, 0}, {12, 12});
    put(row(plate(tag, kPlate, 10), {.x = 10, .y = 6}), mAssistantEffect);
    mAssistantEffect->SetStyle(text(16, kBoostOnDark, kLeft, kBold));
    cover(*mEyeCatches.node(), *mField.node());
}

}  // namespace Palvo::Scenes::OrganizationTop
