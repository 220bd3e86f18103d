#include "tools/Screens.h"

#include "engine/ui.h"

namespace {

struct Player {
    String position, name;
    int strength;
};

struct Card : Component {
    ELEMENT(Label, mPositionTxt, span(.5f));
    ELEMENT(Label, mStrengthTxt, span(.5f));
    ELEMENT(Image, mFaceImg);
    ELEMENT(Label, mNameTxt);
};

struct View : Component {
    ELEMENT(Label, mWinTitleTxt, text("sample_title"));
    ELEMENT(Label, mListTtlTxt, text("sample_list"));
    ELEMENT(Label, mListValTxt);
    ELEMENT(Label, mSalaryTtlTxt, text("sample_salary"));
    ELEMENT(Label, mSalaryValTxt);
    ELEMENT(List<Card>, mPlayerList, text("sample_nobody"), columns(4));
    ELEMENT(Button, mSortBtn, text("sample_sort"));
    ELEMENT(Button, mSwitchBtn, text("sample_switch"));
    ELEMENT(Button, mSellBtn, text("sample_sell"));
    ELEMENT(Button, mSellAllBtn, text("sample_sell_all"));
    ELEMENT(Button, mMoveBtn, text("sample_move"));
};

struct Confirm : Component {
    ELEMENT(Label, mMessageTxt, text("sample_confirm"));
    ELEMENT(Label, mNeedTtlTxt, text("sample_salary"));
    ELEMENT(Label, mNeedValTxt);
    ELEMENT(Button, mBtnOk, text("sample_ok"));
    ELEMENT(Button, mBtnCancel, text("sample_cancel"));
};

}  // namespace

void openSample() {
    auto* view = CreateFromTemplate<View>("Tools/sample", Look::Page);
    view->mListValTxt->SetText("A チーム");
    view->mSalaryValTxt->SetText("128,400");
    Array<Player> players(0);
    const char* positions[] = {"GK", "DMF", "WG", "CB", "CMF", "CF"};
    const char* names[] = {"佐藤 翔太", "中村 海斗", "伊藤 蓮", "鈴木 大輔", "渡辺 悠斗"};
    for (int i = 0; i < 200; ++i) players.add({positions[i % 6], names[i % 5], 60 + i * 7 % 40});
    view->mPlayerList.Show(players, unbound([](Card& card, Player& player) {
        card.mPositionTxt->SetText(player.position);
        card.mStrengthTxt->SetText(Format::number(int64_t(player.strength)));
        card.mNameTxt->SetText(player.name);
    }));
}
