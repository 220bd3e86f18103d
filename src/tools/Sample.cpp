// A screen as any other: a title, a card of texts, a list, two rows of buttons, and a dialog over it.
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

struct ConfirmView : Component {
    ELEMENT(Label, mTitleTxt, text("sample_sell_title"));
    ELEMENT(Label, mMessageTxt, text("sample_sell_message"));
    ELEMENT(Label, mCountTtlTxt, text("sample_count"));
    ELEMENT(Label, mCountValTxt);
    ELEMENT(Button, mCancelBtn, text("sample_cancel"), wayOut);
    ELEMENT(Button, mOkBtn, text("sample_ok"));
};

// mPlayers is the one state of the page. Whatever changes it must then call Refresh() or show the
// list anew, or the cards and the count no longer fit it.
struct SampleView : Component {
    ELEMENT(Label, mWinTitleTxt, text("sample_title"));
    ELEMENT(Label, mListTtlTxt, text("sample_list"));
    ELEMENT(Label, mListValTxt, say("A"));
    ELEMENT(Label, mCountTtlTxt, text("sample_count"));
    ELEMENT(Label, mCountValTxt);
    ELEMENT(List<Card>, mPlayerList, text("sample_nobody"), columns(4), icon("user"));
    ELEMENT(Button, mSortBtn, text("sample_sort"));
    ELEMENT(Button, mSellBtn, text("sample_sell"));
    ELEMENT(Button, mStorageBtn, text("sample_storage"));
    ELEMENT(Button, mHireBtn, text("sample_hire"));
    ELEMENT(Button, mHelpBtn, text("sample_help"));

    void Show() {
        for (int i = 0; i < 200; ++i) Hire(i);
        mPlayerList.Show(mPlayers, bind(this, &SampleView::Fill));
        mSortBtn->onClick = bind(this, &SampleView::Sort);
        mSellBtn->onClick = bind(this, &SampleView::AskToSell);
        mHireBtn->onClick = bind(this, [this] {
            // The present size serves as the next index, which continues the series: with 200
            // players the new one is a CMF of strength 60.
            Hire(mPlayers.size());
            Refresh();
        });
        // This button has no action here, so it can't be pressed.
        mStorageBtn->SetInteractable(false);
        Refresh();
    }

    void Refresh() {
        mCountValTxt->SetText(Format::text("{0} / 1000", mPlayers.size()));
        mPlayerList->Refresh();
    }

    void Fill(Card& card, Player& player) {
        card.mPositionTxt->SetText(player.position);
        card.mStrengthTxt->SetText(Format::text("{0}", player.strength));
        card.mNameTxt->SetText(player.name);
    }

    void Hire(int i) {
        const char* positions[] = {"GK", "DMF", "WG", "CB", "CMF", "CF", "SB"};
        const char* names[] = {"佐藤 翔太", "中村 海斗", "伊藤 蓮", "鈴木 大輔", "渡辺 悠斗", "小林 陸"};
        // The product is taken modulo 40 before 60 is added, so strengths run from 60 to 99. For i
        // = 3 that is 51 % 40 = 11, which makes a CB of strength 71. With 7 positions and 6 names,
        // the same pair returns after 42 players.
        mPlayers.add({positions[i % 7], names[i % 6], 60 + i * 17 % 40});
    }

    void Sort() {
        // The strongest come first. mPlayers is assigned another array here, so the list is handed
        // it again, while hiring and selling change the array in place and need only Refresh().
        mPlayers = mPlayers.sorted([](auto& a, auto& b) { return a.strength > b.strength; });
        mPlayerList.Show(mPlayers, bind(this, &SampleView::Fill));
    }

    void AskToSell() {
        auto* dialog = CreateFromTemplate<ConfirmView>("Tools/sample_sell", Look::Dialog);
        dialog->mCountValTxt->SetText(Format::text("{0} → {1}", mPlayers.size(), mPlayers.size() - 1));
        dialog->mCancelBtn->onClick = bind(dialog, [dialog] { dialog->node().Destroy(); });
        // The first player in the present order is sold, which after Sort() is one of the
        // strongest. The dialog goes last, because this handler belongs to its own button.
        dialog->mOkBtn->onClick = bind(this, [this, dialog] {
            mPlayers.removeAt(0);
            Refresh();
            dialog->node().Destroy();
        });
    }

    Array<Player> mPlayers{Array<Player>(0)};
};

}  // namespace

void openSample() { CreateFromTemplate<SampleView>("Tools/sample", Look::Page)->Show(); }
