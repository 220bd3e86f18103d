#include "match/hud/Behaviour.h"

#include "engine/ui/Animator.h"
#include "engine/ui/Kit.h"

void MatchUIBehaviour::Show(bool isActive, bool isAnim) {
    bool isIn = mState == OUT_TO_IN || mState == IN;
    if (isAnim && isIn == isActive) return;

    auto* animator = node().GetComponent<Animator>();
    constexpr float kAtEnd = 1;  // where the panel is there in full
    if (isActive) {
        SetActive(false);  // so that it begins anew
        SetActive(true);
        mState = isAnim ? OUT_TO_IN : IN;
        if (!isAnim) animator->Play("In", kAtEnd);
    } else if (isAnim) {
        // A panel that is still coming in turns round where it is.
        float shownShare = mState == OUT_TO_IN ? std::min(animator->state().normalizedTime, 1.f) : 1;
        mState = IN_TO_OUT;
        animator->Play("Out", 1 - shownShare);
    } else {
        SetActive(false);
    }
}

void MatchUIBehaviour::ShowFor(float seconds) {
    Show(true);
    StopRoutine("CloseAfter");
    StartRoutine("CloseAfter", CloseAfter(seconds));
}

void MatchUIBehaviour::ShowAnew() {
    HideAtOnce();
    Show(true);
}

Routine MatchUIBehaviour::CloseAfter(float time) {
    co_await seconds(time);
    Hide();
}

void MatchUIBehaviour::OnDisable() { mState = OUT; }  // also if somebody else has switched the node off

Node& MatchUIBehaviour::makeSheetBelowScene() {
    using namespace engine::kit;
    constexpr Vec2 kLowerEdge = {.5f, 0}, kAboveEdge = {0, 16};
    constexpr Vec2 kSize = {718, 0};  // as high as what it holds
    Node& sheet = dock(window(node()), kLowerEdge, kAboveEdge, kSize);
    node().GetComponent<Image>()->SetColor(kNothing);  // window() dims what lies behind, but here the match goes on
    return sheet;
}

void MatchUIBehaviour::placeBesideScene(Node& board, bool isWide, Vec2 uprightCorner, Vec2 uprightOffset) {
    constexpr float kMargin = 16, kSmaller = .72f;
    bool isAtTop = uprightCorner.y > 0;
    Vec2 corner = isWide ? Vec2{0, uprightCorner.y} : uprightCorner;
    Vec2 offset = isWide ? Vec2{kMargin, isAtTop ? -kMargin : kMargin} : uprightOffset;
    float scale = isWide ? kSmaller : 1;

    board.SetAnchorMin(corner);
    board.SetAnchorMax(corner);
    board.SetPivot(corner);
    board.SetAnchoredPosition(offset);
    board.SetLocalScale({scale, scale, 1});
}

void MatchUIBehaviour::AnimInEnd() {
    if (mState == OUT_TO_IN) mState = IN;
}

void MatchUIBehaviour::AnimOutEnd() { SetActive(false); }

bool MatchUIBehaviour::OnMessage(const String& method, const String&) {
    if (method == "OnAnimationEvent") return true;  // comes after AnimOutEnd, which has done everything
    if (method == "AnimInEnd") AnimInEnd();
    else if (method == "AnimOutEnd") AnimOutEnd();
    else return false;
    return true;
}

void MatchUIPopBase::StartAnim(const Callback<>& on_finish) {
    Callback<> interrupted = std::exchange(m_on_finish, on_finish);
    SetActive(false);  // so that the animation begins anew
    SetActive(true);
    interrupted();
}

void MatchUIPopBase::StopAnim() {
    SetActive(false);
    std::exchange(m_on_finish, {})();  // forgotten first, since it may start the next one
}

bool MatchUIPopBase::OnMessage(const String& method, const String&) {
    if (method == "OnAnimEnd") StopAnim();
    return method == "OnAnimEnd";
}
