// The cup that the league enters while it goes on by itself.
#include "api/MasterMatch.h"
#include "api/Match.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "model/ext/ParamTexts.h"
#include "model/open/Strategy.h"
#include "shell/scene/Screen.h"
#include "ui/EventListener.h"
#include "widgets/Emblem.h"
#include "widgets/MultiIcon.h"

namespace Palvo::Scenes::AutoSetting_Cup {
namespace {

using namespace HttpRequest;
using Shared::MultiIcon2;

struct CupCell : Component, OwnLook {
    ELEMENT(Shared::Logo, mEmblem);
    ELEMENT(Label, mNameTxt);
    ELEMENT(Label, mGradeTxt);
    ELEMENT(Label, mVictoryTxt, text("auto_cup_setting_victory_reward"));
    ELEMENT(MultiIcon2[3], mVictoryPrizes);
    ELEMENT(Label, mFirstTxt);
    ELEMENT(MultiIcon2[3], mFirstPrizes);

    void AutoCupSetting(const Match::SSvCupInfo& info) {
        auto cup = GetMatchCup(info.cup_id);
        if (!cup) cup = New<HttpRequest::Common::SSvMatchCupBase>();
        auto best = cup->fin_prize_info_list.get(0);
        bool isWon = info.is_gain_first_prize == 1;
        mEmblem->SetInfo(info.cup_id, Shared::Logo::Cup);
        mNameTxt->SetText(cup->name);
        mGradeTxt->SetText(T("auto_cup_setting_grade", ExtGradeStr(cup->ave_grade)));
        FillSlots(mVictoryPrizes, best ? best->prize_list : Array<Ref<SSvPrize>>(),
            [](MultiIcon2& icon, SSvPrize& prize) { icon.SetUp(Ref<SSvPrize>(&prize)); });
        FillSlots(mFirstPrizes, cup->first_top_prize_list,
            [](MultiIcon2& icon, SSvPrizeDialogCellAll& cell) { icon.SetUp(cell.prize); });
        mFirstTxt->SetText(T(isWon ? "auto_cup_setting_first_reward_won" : "auto_cup_setting_first_reward"));
        mFirstTxt.node()->parent()->GetOrAddComponent<GroupAlpha>()->SetAlpha(isWon ? .45f : 1);
    }

    void Dress() override {
        using namespace engine::kit;
        paint(column(node(), {14, 14, 12, 12}), kPanel, {.radius = kRound, .border = 2, .borderColor = kLine});
        Node& head = put(row(box(node())), mEmblem);
        sized(mEmblem, 84, 84);
        room(put(column(box(head), {}, 2, kLeft), mNameTxt, mGradeTxt), 300, -1, 1);
        say(mNameTxt, 30, kAccent, kLeft);
        say(mGradeTxt, 22, kFaint, kLeft);
        Node& prizes = row(box(node()));
        for (auto [title, icons] : {std::pair(&mVictoryTxt, &mVictoryPrizes), std::pair(&mFirstTxt, &mFirstPrizes)}) {
            Node& half = put(column(box(prizes), {}, 4), *title);
            room(half, 280, 110, 1);
            say(*title, 20, kFaint, kLeft);
            Node& line = row(box(half), {}, 6, kLeft);
            for (auto& icon : *icons) {
                put(line, icon);
                sized(icon, 76, 76);
            }
        }
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitleTxt, text("auto_cup_setting_title"));
    ELEMENT(List<CupCell>, mCups);
    ELEMENT(Button, mCloseBtn, text("common_close"));
    ELEMENT(Button, mNothingBtn, text("auto_cup_setting_nothing"), plain);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->mCups.Show(mBuilder->mCupInfoList, bind(this, [this](CupCell& cell, Match::SSvCupInfo& info) {
            cell.AutoCupSetting(info);
            EventListener::Get(cell.node()).mOnClick = bind(this, [this, id = info.cup_id] { OnClickCupBtn(id); });
        }));
        mView->mNothingBtn->onClick = bind(this, [this] { OnClickCupBtn(0); });
        mView->mCloseBtn->onClick = bind(this, &Scene::Close);
    }

    void OnClickCupBtn(int cupId) {
        mBuilder->mButtonSetting(cupId);
        Close();
    }
};

SCREEN("Prefabs/Home/win_autoplay_cup_select")

}  // namespace
}  // namespace Palvo::Scenes::AutoSetting_Cup
