// Views of every kind that consist only of elements, to see how the engine lays them out.
#include "tools/Screens.h"

#include "engine/ui.h"

namespace {

// What a card of a player shows.
struct PlayerIcon : Component {
    // The two spans add up to 1, so position and level share one line of the card, while the face
    // and the name, which have no span, leave their size to the engine.
    ELEMENT(Label, mPosTxt, span(.5f));
    ELEMENT(Label, mLvTxt, span(.5f));
    ELEMENT(RawImage, mFaceImg);
    ELEMENT(Label, mNameTxt);
};

// openUserInfo() fills the items by index. Within an Item the spans .6 and .4 add up to 1, so the
// value and its button share a line below the title.
struct UserInfo : Component {
    struct Item : Component {
        ELEMENT(Label, mTitleTxt);
        ELEMENT(Label, mValueTxt, span(.6f));
        ELEMENT(Nested<Button>, mBtnPi, span(.4f));
    };
    // The size 4 is repeated in openUserInfo(), as the bound of its loop and the length of its two
    // arrays, so all of them have to change together.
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
    // The tabs are declared without a text because text() would give all three the same one.
    // openMissions() sets them one by one.
    ELEMENT(Toggle[3], mTabs, top);
    ELEMENT(Label, mLimitTxt, top);
    ELEMENT(List<Row>, mList, text("looks_no_mission"), icon("check-square-o"));
    ELEMENT(Button, mReceiveAllBtn, text("looks_receive_all"));
};

struct Result : Component {
    ELEMENT(Label, mTitleTxt, text("looks_result"));
    // Four cards at .25 each add up to 1, which makes one row of players.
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
    // This node stands before the elements that name it in in(), as C++ initialises members in the
    // order of their declaration. Keep a group's node above its contents when moving lines.
    ELEMENT(Node, mSoundObj);
    ELEMENT(Label, mSoundTitleTxt, text("looks_sound"), in(mSoundObj));
    // Each label of .3 pairs with the slider of .7 that follows it, so the order of these four
    // lines decides which label stands beside which slider.
    ELEMENT(Label, mBgmTxt, text("looks_bgm"), in(mSoundObj), span(.3f));
    ELEMENT(Slider, mBgmSlider, in(mSoundObj), span(.7f));
    ELEMENT(Label, mSeTxt, text("looks_se"), in(mSoundObj), span(.3f));
    ELEMENT(Slider, mSeSlider, in(mSoundObj), span(.7f));
    ELEMENT(Node, mNameObj);
    ELEMENT(Label, mNameTitleTxt, text("looks_name"), in(mNameObj));
    ELEMENT(InputField, mNameInput, in(mNameObj));
    ELEMENT(DropDown, mLanguageDropDown, in(mNameObj));
    ELEMENT(Toggle, mPushTgl, text("looks_push"), in(mNameObj));
    ELEMENT(Button, mDecideBtn, text("looks_decide"), filled);
};

// Most texts come from the declarations here. openSell() sets only the two values, and lays this
// dialog over the result page.
struct Sell : Component {
    ELEMENT(Label, mTitleTxt, text("looks_sell_title"));
    ELEMENT(Label, mMessageTxt, text("sample_sell_message"));
    ELEMENT(Label, mNeedTtlTxt, text("looks_money"));
    ELEMENT(Label, mNeedValTxt);
    ELEMENT(Label, mHaveTtlTxt, text("looks_exp"));
    ELEMENT(Label, mHaveValTxt);
    ELEMENT(Label, mNoteTxt, text("looks_note"));
    ELEMENT(Button, mCancelBtn, text("sample_cancel"), wayOut);
    ELEMENT(Button, mOkBtn, text("sample_ok"));
};

// Each element carries either top or bottom and none is left without, so the header claims both
// edges and the page that was opened before it keeps the middle.
struct Header : Component {
    ELEMENT(Image, mEmblemImg, top);
    ELEMENT(Label, mClubTxt, top);
    ELEMENT(Image, mMoneyImg, top);
    ELEMENT(Label, mMoneyTxt, top);
    ELEMENT(Image, mStoneImg, top);
    ELEMENT(Label, mStoneTxt, top);
    ELEMENT(Button, mBackBtn, text("looks_back"), bottom, icon("chevron-left"), wayOut);
    ELEMENT(Toggle, mHomeTgl, text("looks_home"), bottom, icon("home"));
    ELEMENT(Toggle, mTeamTgl, text("looks_team"), bottom, icon("users"));
    ELEMENT(Toggle, mMatchTgl, text("looks_match"), bottom, icon("futbol-o"));
    ELEMENT(Toggle, mScoutTgl, text("looks_scout"), bottom, icon("user-plus"));
    ELEMENT(Toggle, mMenuTgl, text("looks_menu"), bottom, icon("bars"));
};

struct Notice : Component {
    ELEMENT(Label, mMessageTxt, text("looks_saved"));
};

// It has neither text nor button, so openBusy() has nothing to fill after creating it.
struct Busy : Component {
    ELEMENT(Image, mSpinImg);
};

// A page with more than fits on the screen.
struct Detail : Component {
    struct Skill : Component {
        ELEMENT(RawImage, mSkillImg);
        ELEMENT(Label, mNameTxt);
        ELEMENT(Label, mLvTxt);
    };
    ELEMENT(Label, mNameTitleTxt);
    ELEMENT(RawImage, mPlayerImg, tall(260), span(1));
    // Eight labels at .5 each make four lines of two. openDetail() repeats the number 8 as the
    // bound of its loop.
    ELEMENT(Label[8], mAbilityTxts, span(.5f));
    ELEMENT(Label, mSkillTitleTxt, text("looks_skill"));
    ELEMENT(Skill[4], mSkills);
    ELEMENT(Label, mHistoryTitleTxt, text("looks_history"));
    ELEMENT(Label, mHistoryTxt);
    ELEMENT(Toggle, mFavoriteTgl, text("looks_favorite"));
    ELEMENT(Button, mGrowBtn, text("looks_grow"));
    ELEMENT(Button, mWearBtn, text("looks_wear"));
    ELEMENT(Button, mCloseBtn, text("looks_close"), wayOut);
};

struct Choose : Component {
    struct Row : Component {
        ELEMENT(Label, mNameTxt);
        ELEMENT(Label, mCountTxt);
    };
    ELEMENT(Label, mTitleTxt, text("looks_choose"));
    ELEMENT(List<Row>, mList);
    ELEMENT(Button, mCloseBtn, text("looks_close"), wayOut);
};

// A dialog that shows only what it is given.
struct Question : Component {
    struct Cost : Component {
        ELEMENT(Label, mTitleTxt);
        ELEMENT(Image, mMoneyImg);
        ELEMENT(Label, mValueTxt);
    };
    ELEMENT(Label, mTitleTxt);
    ELEMENT(Label, mMessageTxt);
    // ask() sets no text here, so in each of its questions these three labels stay as they were
    // created.
    ELEMENT(Label[3], mAdditionTxts);
    // The two slots match the two prices that ask() has to give. A third cost would need another
    // slot here and another price there.
    ELEMENT(Cost[2], mCosts);
    // The five slots match the five labels in ask(), which is why Asked::buttons has to stay
    // within 5.
    ELEMENT(Button[5], mBtns);
};

struct Home : Component {
    ELEMENT(Label, mRankTxt, top, span(.5f));
    ELEMENT(Button, mLeagueBtn, text("looks_ranking"), top, span(.5f));
    ELEMENT(RawImage, mCharaImg, tall(500), span(1));
    // Five tiles at .2 each add up to 1 and so fill one row. A sixth at the same span would no
    // longer fit in it.
    ELEMENT(Button, mMissionBtn, text("looks_missions"), bottom, tile, span(.2f), icon("check-square-o"));
    ELEMENT(Button, mInfoBtn, text("looks_info"), bottom, tile, span(.2f), icon("info"));
    ELEMENT(Button, mPresentBtn, text("looks_reward"), bottom, tile, span(.2f), icon("gift"));
    ELEMENT(Button, mShopBtn, text("looks_shop"), bottom, tile, span(.2f), icon("shopping-cart"));
    ELEMENT(Button, mScheduleBtn, text("looks_event"), bottom, tile, span(.2f), icon("calendar"));
};

// A page with as many elements as real screens have, and hardly any hints.
struct Arena : Component {
    struct Division : Component {
        ELEMENT(Image, mEmblemImg);
        ELEMENT(Label, mNameTxt);
    };
    ELEMENT(RawImage, mBannerImg, banner);
    ELEMENT(Nested<Button>, mInfoBtnPi, text("looks_info"));
    ELEMENT(Label, mLimitTxt);
    // The same Division serves here as a single nested piece and below as an array of three
    // rivals, so a change to it shows in both places.
    ELEMENT(Nested<Division>, mDivisionPi);
    ELEMENT(Image, mRateIconImg);
    ELEMENT(Label, mRatePtTxt);
    ELEMENT(Node, mLiftObj);
    ELEMENT(Button, mRewardBtn, text("looks_reward"));
    ELEMENT(Slider, mPtGauge, gauge);
    ELEMENT(Label, mMatchNumTtlTxt, text("looks_need"));
    ELEMENT(Label, mMatchNumValTxt);
    ELEMENT(Label, mChainNumTxt);
    ELEMENT(Division[3], mRivals);
    ELEMENT(Button, mMatchBtn, text("looks_match"));
    ELEMENT(Button[2], mAutoBtns);
    ELEMENT(Button, mRankingBtn, text("looks_ranking"));
};

// Texts that are longer than anybody thought of.
struct Wordy : Component {
    struct Row : Component {
        ELEMENT(Image, mItemImg);
        ELEMENT(Label, mNameTxt);
        ELEMENT(Label, mInfoTxt);
        ELEMENT(Button, mReceiveBtn, text("looks_long"));
    };
    ELEMENT(Label, mTitleTxt, text("looks_note"));
    // One text() on an array applies to all its elements. openWordy() doesn't overwrite it, so the
    // three tabs compete for the width with the same long text.
    ELEMENT(Toggle[3], mTabs, text("looks_long"), top);
    ELEMENT(Label, mPointTtlTxt, text("looks_long"), top);
    ELEMENT(Label, mPointValTxt, top);
    ELEMENT(List<Row>, mList);
    ELEMENT(Button, mReceiveBtn, text("looks_long"));
    ELEMENT(Button, mNextBtn, text("looks_long"));
    ELEMENT(Button, mOkBtn, text("looks_long"), filled);
};

// Joins the text of a key and a number with one space, so that 57 follows the word for an ability
// as " 57". The cast gives Format::number() the 64-bit integer it is called with here. The number
// is shown as passed: callers that count from 0 have to add 1 themselves.
String numbered(const char* key, int i) { return T(key) + " " + Format::number(int64_t(i)); }

void openUserInfo() {
    auto* view = CreateFromTemplate<UserInfo>("user_info", Look::Page);
    const char* titles[] = {"looks_club", "looks_title", "looks_division", "looks_id"};
    const char* values[] = {"FC Kitahama", "新人監督", "D2", "9A7F-22C1"};
    // The loop reads titles, values and mItems with the same index, so entry 2 of each belongs to
    // the third item.
    for (int i = 0; i < 4; ++i) {
        auto& item = *view->mItems[i];
        item.mTitleTxt->SetText(T(titles[i]));
        item.mValueTxt->SetText(values[i]);
        // Only the items 1 and 3 keep their button: 1 % 2 and 3 % 2 are 1, while 0 and 2 give 0.
        // Of these, item 1 gets the text for a change and item 3 the one for copying. The page
        // thus shows lines with a button and lines without.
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
    // The numbers run from 0 to 39 and are shown as 1 to 40, since the row adds 1 before it calls
    // numbered().
    for (int i = 0; i < 40; ++i) numbers.add(i);
    // The list calls this with a row and the number that belongs to it. The lambda captures
    // nothing, so it can be unbound and needs no owner that has to outlive it.
    view->mList.Show(numbers, unbound([](Missions::Row& row, int& i) {
        row.mTitleTxt->SetText(numbered("looks_mission", i + 1));
        // The remainders by 3 and by 2 mix so that the first four rows cover each combination: 0
        // has no info and a disabled button, 1 has both info and an enabled one, 2 has info but a
        // disabled one, 3 has no info but an enabled one. The pattern repeats after six rows.
        row.mInfoTxt->SetText(i % 3 ? T("looks_mission_info") : String());
        row.mReceiveBtnPi->SetInteractable(i % 2);
    }));
}

// Fills the texts only. The faces and the prizes get no picture, so the page also shows how much
// room such images take while they have none.
void openResult() {
    auto* view = CreateFromTemplate<Result>("result", Look::Page);
    for (int i = 0; i < 4; ++i) {
        auto& icon = *view->mPlayers[i];
        icon.mPosTxt->SetText("DMF");
        icon.mLvTxt->SetText("72");
        // The third card gets a name of 22 characters between short ones, which shows whether one
        // long name disturbs the other cards of the row.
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

void openDetail() {
    auto* view = CreateFromTemplate<Detail>("detail", Look::Page);
    view->mNameTitleTxt->SetText("佐藤 翔太");
    // The values rise by 7 from 50 to 99, since 50 + 7 * 7 = 99, so all eight have two digits. A
    // ninth label would show 106.
    for (int i = 0; i < 8; ++i) view->mAbilityTxts[i]->SetText(numbered("looks_ability", 50 + i * 7));
    for (int i = 0; i < 4; ++i) {
        view->mSkills[i]->mNameTxt->SetText(T("looks_skill_name"));
        view->mSkills[i]->mLvTxt->SetText("Lv.3");
    }
    // The same note three times in one label makes a text of several lines, which helps to push
    // the buttons below it off the screen.
    view->mHistoryTxt->SetText(T("looks_note") + T("looks_note") + T("looks_note"));
}

// openHome() and openBars() call this after they have created their page, because the header is a
// panel that accompanies a page and isn't one itself.
void openHeader() {
    auto* view = CreateFromTemplate<Header>("header", Look::Panel);
    view->mClubTxt->SetText("FC Kitahama");
    view->mMoneyTxt->SetText("128,400");
    view->mStoneTxt->SetText("350");
    view->mTeamTgl->SetIsOn(true);
}

void openHome() {
    CreateFromTemplate<Home>("home", Look::Page)->mRankTxt->SetText(T("looks_rank") + " A");
    openHeader();
}

// Puts three layers together: a page with tabs and a long list, the header with its two edges, and
// a notice. The notice is created last and needs no filling, as its text is in its declaration.
void openBars() {
    openMissions();
    openHeader();
    CreateFromTemplate<Notice>("notice", Look::Panel);
}
// A filled page comes first, so that there is something beneath the panel to judge it by.
void openBusy() {
    openUserInfo();
    CreateFromTemplate<Busy>("busy", Look::Panel);
}

// The designated initialisers of the callers have to keep the order of these members: buttons,
// costs, title. A member that a caller leaves out gets its default, which for buttons, having none
// of its own, is 0.
struct Asked {
    int buttons, costs = 0;
    String title;  // without one, the dialog has no title
};

// Opens a page and then a dialog over it. It expects 0 to 5 buttons and 0 to 2 costs, the numbers
// of labels, prices and slots that there are. The message is the same for each question; only
// title, buttons and costs vary.
void ask(const Asked& asked) {
    openUserInfo();
    auto* view = CreateFromTemplate<Question>("question", Look::Dialog);
    view->mTitleTxt->SetText(asked.title);
    view->mMessageTxt->SetText(T("sample_sell_message"));

    Array<String> labels = {T("sample_ok"), T("sample_cancel"), T("looks_change"), T("looks_copy"), T("looks_receive_all")};
    Array<String> prices = {"500", "12,800"};
    // Both lists start complete and are cut to their first entries. With buttons = 2 the labels
    // for ok and cancel remain, and with costs = 0 no price does.
    labels.resize(asked.buttons);
    prices.resize(asked.costs);

    // FillSlots() pairs the slots with the remaining entries, so the length of the list, and not
    // the size of the array in Question, decides how many buttons the dialog has.
    FillSlots(view->mBtns, labels, unbound([](Button& button, String& text) { button.SetText(text); }));
    FillSlots(view->mCosts, prices, unbound([](Question::Cost& cost, String& price) {
        cost.mTitleTxt->SetText(T("looks_money"));
        cost.mValueTxt->SetText(price);
    }));
}

void openWordy() {
    auto* view = CreateFromTemplate<Wordy>("wordy", Look::Page);
    view->mPointValTxt->SetText(T("looks_note"));
    // Odd numbers get the note and even ones the long text, so the eight rows alternate between
    // two kinds of text and their heights can be compared.
    view->mList.Show(Array<int>{1, 2, 3, 4, 5, 6, 7, 8}, unbound([](Wordy::Row& row, int& i) {
        row.mNameTxt->SetText(numbered("looks_long", i));
        row.mInfoTxt->SetText(i % 2 ? T("looks_note") : T("looks_long"));
    }));
}

// With neither title nor costs this is the smallest question: a message and the ok button.
void askWithOneButton() { ask({.buttons = 1}); }
// Uses both prices and a title, with ok and cancel as the buttons.
void askWithCosts() { ask({.buttons = 2, .costs = 2, .title = T("looks_sell_title")}); }
// Uses all five labels but no price, so the buttons take up most of the dialog.
void askWithManyButtons() { ask({.buttons = 5, .title = T("looks_menu")}); }

// The dialog lies over the long detail page, and its nine rows make the list inside it long as
// well.
void openChoose() {
    openDetail();
    auto* view = CreateFromTemplate<Choose>("choose", Look::Dialog);
    Array<int> numbers = {1, 2, 3, 4, 5, 6, 7, 8, 9};
    view->mList.Show(numbers, unbound([](Choose::Row& row, int& i) {
        row.mNameTxt->SetText(numbered("looks_mission", i));
        row.mCountTxt->SetText("x10");
    }));
}

void openArena() {
    auto* view = CreateFromTemplate<Arena>("arena", Look::Page);
    view->mLimitTxt->SetText(T("looks_limit"));
    view->mRatePtTxt->SetText("1,820 pt");
    view->mDivisionPi->mNameTxt->SetText("D2");
    view->mMatchNumValTxt->SetText("3 / 10");
    view->mChainNumTxt->SetText(numbered("looks_chain", 4));
    for (auto& rival : view->mRivals) rival->mNameTxt->SetText("FC Minamihama");
    // The numbers 1 and 10 give the two neighbouring buttons texts of different length.
    view->mAutoBtns[0]->SetText(numbered("looks_auto", 1));
    view->mAutoBtns[1]->SetText(numbered("looks_auto", 10));
}

// The result page is opened first, so the dialog is seen over a page that is full of texts.
void openSell() {
    openResult();
    auto* view = CreateFromTemplate<Sell>("sell", Look::Dialog);
    view->mNeedValTxt->SetText("500");
    view->mHaveValTxt->SetText("12,800");
}

// Maps the name of a look to the function that opens it. A new look needs one row here, and both
// functions below then know it. The names don't always match the structs: "notice" opens the
// question with one button, while the Notice panel appears under "bars". The keys are literals, so
// views of them stay valid for the whole run.
constexpr std::pair<std::string_view, void (*)()> kLooks[] = {
    {"arena", openArena},
    {"bars", openBars},
    {"busy", openBusy},
    {"choose", openChoose},
    {"detail", openDetail},
    {"home", openHome},
    {"menu", askWithManyButtons},
    {"missions", openMissions},
    {"notice", askWithOneButton},
    {"question", askWithCosts},
    {"result", openResult},
    {"sell", openSell},
    {"settings", openSettings},
    {"userinfo", openUserInfo},
    {"wordy", openWordy},
};

}  // namespace

// Compares the whole name, with upper and lower case distinct, and returns false without opening
// anything if no row has it. The name is the key of the table and not that of the template:
// "userinfo" is found, "user_info" is not.
bool openLook(std::string_view name) {
    for (auto& [key, open] : kLooks)
        if (key == name) {
            open();
            return true;
        }
    return false;
}

// Returns the names in the order of the table. The views point to its literals and not to copies,
// so they outlive the vector.
std::vector<std::string_view> lookNames() {
    std::vector<std::string_view> names;
    for (auto& row : kLooks) names.push_back(row.first);
    return names;
}
