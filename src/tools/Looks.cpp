// Views of every kind, to look at what is made from elements alone.
#include "tools/Screens.h"

#include "engine/ui.h"

namespace {

// What a card of a player shows.
struct PlayerIcon : Component {
    ELEMENT(Label, mPosTxt, span(.5f));
    ELEMENT(Label, mLvTxt, span(.5f));
    ELEMENT(RawImage, mFaceImg);
    ELEMENT(Label, mNameTxt);
};

struct UserInfo : Component {
    struct Item : Component {
        ELEMENT(Label, mTitleTxt);
        ELEMENT(Label, mValueTxt, span(.6f));
        ELEMENT(Nested<Button>, mBtnPi, span(.4f));
    };
    ELEMENT(Item[4], mItems);
};

struct Missions : Component {
    struct Row : Component {
        ELEMENT(RawImage, mPrizeImg);
        ELEMENT(Label, mTitleTxt);
        ELEMENT(Label, mInfoTxt);
        ELEMENT(Nested<Button>, mReceiveBtnPi, text("looks_receive"));
    };
    ELEMENT(Label, mWinTtlTxt, text("looks_missions"));
    ELEMENT(Toggle[3], mTabs, top);
    ELEMENT(Label, mLimitTxt, top);
    ELEMENT(List<Row>, mList, text("looks_no_mission"));
    ELEMENT(Button, mReceiveAllBtn, text("looks_receive_all"));
};

struct Result : Component {
    ELEMENT(Label, mTitleTxt, text("looks_result"));
    ELEMENT(PlayerIcon[4], mPlayers, span(.25f));
    ELEMENT(Label, mExpTtlTxt, text("looks_exp"));
    ELEMENT(Label, mExpValTxt);
    ELEMENT(Label, mMoneyTtlTxt, text("looks_money"));
    ELEMENT(Label, mMoneyValTxt);
    ELEMENT(Label, mRankTtlTxt, text("looks_rank"));
    ELEMENT(Label, mRankValTxt);
    ELEMENT(Label, mRewardTitleTxt, text("looks_reward"));
    ELEMENT(Image[5], mItemImgs);
    ELEMENT(Label, mNoteTxt);
    ELEMENT(Button, mShareBtn, text("looks_share"));
    ELEMENT(Button, mNextBtn, text("looks_next"));
};

struct Settings : Component {
    ELEMENT(Label, mTitleTxt, text("looks_settings"));
    ELEMENT(Node, mSoundObj);
    ELEMENT(Label, mSoundTitleTxt, text("looks_sound"), in(mSoundObj));
    ELEMENT(Label, mBgmTxt, text("looks_bgm"), in(mSoundObj), span(.3f));
    ELEMENT(Slider, mBgmSlider, in(mSoundObj), span(.7f));
    ELEMENT(Label, mSeTxt, text("looks_se"), in(mSoundObj), span(.3f));
    ELEMENT(Slider, mSeSlider, in(mSoundObj), span(.7f));
    ELEMENT(Node, mNameObj);
    ELEMENT(Label, mNameTitleTxt, text("looks_name"), in(mNameObj));
    ELEMENT(InputField, mNameInput, in(mNameObj));
    ELEMENT(DropDown, mLanguageDropDown, in(mNameObj));
    ELEMENT(Toggle, mPushTgl, text("looks_push"), in(mNameObj));
    ELEMENT(Button, mDecideBtn, text("looks_decide"));
};

struct Sell : Component {
    ELEMENT(Label, mTitleTxt, text("looks_sell_title"));
    ELEMENT(Label, mMessageTxt, text("sample_sell_message"));
    ELEMENT(Label, mNeedTtlTxt, text("looks_money"));
    ELEMENT(Label, mNeedValTxt);
    ELEMENT(Label, mHaveTtlTxt, text("looks_exp"));
    ELEMENT(Label, mHaveValTxt);
    ELEMENT(Label, mNoteTxt, text("looks_note"));
    ELEMENT(Button, mCancelBtn, text("sample_cancel"));
    ELEMENT(Button, mOkBtn, text("sample_ok"));
};

String numbered(const char* key, int i) { return T(key) + " " + Format::number(int64_t(i)); }

void openUserInfo() {
    auto* view = CreateFromTemplate<UserInfo>("user_info", Look::Page);
    const char* titles[] = {"looks_club", "looks_title", "looks_division", "looks_id"};
    const char* values[] = {"FC Kitahama", "新人監督", "D2", "9A7F-22C1"};
    for (int i = 0; i < 4; ++i) {
        auto& item = *view->mItems[i];
        item.mTitleTxt->SetText(T(titles[i]));
        item.mValueTxt->SetText(values[i]);
        item.mBtnPi->SetActive(i % 2);
        item.mBtnPi->SetText(T(i == 1 ? "looks_change" : "looks_copy"));
    }
}

void openMissions() {
    auto* view = CreateFromTemplate<Missions>("missions", Look::Page);
    const char* tabs[] = {"looks_daily", "looks_weekly", "looks_event"};
    for (int i = 0; i < 3; ++i) view->mTabs[i]->SetText(T(tabs[i]));
    view->mTabs[0]->SetIsOn(true);
    view->mLimitTxt->SetText(T("looks_limit"));
    Array<int> numbers(0);
    for (int i = 0; i < 40; ++i) numbers.add(i);
    view->mList.Show(numbers, unbound([](Missions::Row& row, int& i) {
        row.mTitleTxt->SetText(numbered("looks_mission", i + 1));
        row.mInfoTxt->SetText(i % 3 ? T("looks_mission_info") : String());
        row.mReceiveBtnPi->SetInteractable(i % 2);
    }));
}

void openResult() {
    auto* view = CreateFromTemplate<Result>("result", Look::Page);
    for (int i = 0; i < 4; ++i) {
        auto& icon = *view->mPlayers[i];
        icon.mPosTxt->SetText("DMF");
        icon.mLvTxt->SetText("72");
        icon.mNameTxt->SetText(i == 2 ? "Christopher Wellington" : "佐藤 翔太");
    }
    view->mExpValTxt->SetText("+1,250");
    view->mMoneyValTxt->SetText("128,400");
    view->mRankValTxt->SetText("A → S");
    view->mNoteTxt->SetText(T("looks_note"));
}

void openSettings() {
    auto* view = CreateFromTemplate<Settings>("settings", Look::Page);
    view->mPushTgl->SetIsOn(true);
}

void openSell() {
    openResult();
    auto* view = CreateFromTemplate<Sell>("sell", Look::Dialog);
    view->mNeedValTxt->SetText("500");
    view->mHaveValTxt->SetText("12,800");
}

}  // namespace

bool openLook(std::string_view name) {
    constexpr std::pair<std::string_view, void (*)()> all[] = {
        {"userinfo", openUserInfo}, {"missions", openMissions}, {"result", openResult}, {"settings", openSettings}, {"sell", openSell}};
    for (auto& [key, open] : all)
        if (key == name) return open(), true;
    return false;
}
