#pragma once

#include "engine/Array.h"
#include "engine/engine.h"
#include "engine/ui/Element.h"
#include "engine/ui/Template.h"
#include "widgets/MultiIcon.h"

class Label;

namespace Palvo::HttpRequest {
struct SSvMatchResultPrize;
}

namespace Palvo::Scenes::Shared {

// A prize that may still be wrapped.
class RewardIcon : public MultiIcon2 {
public:
    enum State { Unseen, Wrapped, Open };
    void SetState(State state, double since);  // `since`: when the state began; -1 if it never changed
    void Begin(engine::DrawList& list) const override;
    void End(engine::DrawList& list) const override;
    bool CanBeTouched(Vec2) const override { return mState == Open; }  // a tap would give away what is in it

private:
    float progress() const;  // of the change to mState, from 0 to 1
    State mState = Open;
    double mSince = -1;
};

// One of several prizes, over its name.
struct RewardCell : Component, OwnLook {
    ELEMENT(RewardIcon, mIcon);
    ELEMENT(Label, mNameTxt);

    void SetState(RewardIcon::State state, double since);
    void Dress() override;
};

// What a match has brought. The bonus for a win comes wrapped, and opens piece by piece.
class MatchRewardList : public Component {
public:
    using Prizes = Array<Ref<HttpRequest::SSvPrize>>;
    using Cells = Array<Ref<HttpRequest::SSvPrizeDialogCell>>;

    void SetTitle(const String& title);
    void Show(const Ref<HttpRequest::SSvMatchResultPrize>& prize);
    void Show(const Prizes& prizes, const Prizes& winPrizes = {});
    // Shows the prizes of a ranking: nothing is wrapped. `wears` has the records of the wears among them, as a reply brings them.
    void Show(const Cells& cells, const Array<Array<int64_t>>& wears = {});

    // Brings in the wrapped prizes, which then open one by one. To be called once the screen has come in.
    void AnimeInItemIconWin();
    // For the next button: opens all that is still wrapped, and then calls `next`; only once.
    void HandleNextScene(const Callback<>& next);
    bool CanAutoClickNext() const { return mCanGoOn; }

protected:
    ELEMENT(Label, mTitleTxt);
    ELEMENT(List<RewardCell>, mListContentRoot, text("league_result_reward_noitem"), columns(4), icon("gift"));

    virtual bool tellsNames() const { return false; }  // whether each prize has its name below

private:
    struct Entry {
        MultiIcon2::Argument prize;
        RewardIcon::State state;
        double since = -1;
    };
    void add(const MultiIcon2::Argument& prize, RewardIcon::State state);
    void fillList();
    void setState(int index, RewardIcon::State state);
    Routine reveal();
    Routine openAll(Callback<> next);

    Array<Entry> mEntries{Array<Entry>(0)};
    int mFirstWon = 0;    // the place of the first prize that comes wrapped
    int mNextToOpen = 0;  // the place of the next prize that opens
    bool mCanGoOn = false, mIsLeaving = false;
};

// The list on a dark plate with a golden edge, for screens that show nothing else after a match.
class MatchRewardStage : public MatchRewardList, public OwnLook {
public:
    void Dress() override;

protected:
    bool tellsNames() const override { return true; }
};

}  // namespace Palvo::Scenes::Shared
