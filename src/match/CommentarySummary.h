#pragma once

#include "match/Commentary.h"
#include "match/hud/Behaviour.h"

namespace Palvo {
class MatchResultModel;
}
namespace Palvo::Scenes::MatchResult {
class MatchScore;
}
namespace Palvo::Scenes::Shared {
class CursorSet;
}
class MatchUIBroadcastItemView;

// All that was said of a match, a page for each of its phases.
class CommentarySummary : public MatchUIBehaviour {
public:
    void Init(const Array<Ref<CommentaryData>>& pages, const String& title, const Palvo::MatchResultModel& result);
    void SetBG(bool shown);
    void SetRaycastBG(bool catches);
    Callback<> onClosed;  // called when its back button has taken the panel away
    void Dress() override;

    ELEMENT(Button, mOkBtnPi, text("common_back"));  // hidden in the cup event, whose header has such a button

protected:
    void AnimOutEnd() override;
    ELEMENT(Image, mBGObject, decoration);
    ELEMENT(Label, mEventNameTxt);
    ELEMENT(Palvo::Scenes::MatchResult::MatchScore, mMatchScore);
    ELEMENT(Button, mPrvPgBtnPi);
    ELEMENT(Label, mSectionNameTxt);
    ELEMENT(Button, mNxtPgBtnPi);
    ELEMENT(List<MatchUIBroadcastItemView>, mScrollRect, text("league_result_no_history"), icon("comments"));
    ELEMENT(Palvo::Scenes::Shared::CursorSet, mCursorGo);

private:
    void PopulateData(int page);
    Array<Ref<CommentaryData>> mCommentaries;
    int mPgIdx = 0;
};
