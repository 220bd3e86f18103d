// The cups in which the user could lead a national team.
#include "api/MasterMatch.h"
#include "api/MatchSpNational.h"
#include "api/Prize.h"
#include "engine/ui/Kit.h"
#include "model/BaseData.h"
#include "model/features/Models.h"
#include "model/open/HumanResource.h"
#include "model/open/Season.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/MatchBg.h"
#include "widgets/ItemIcon.h"

namespace Palvo::Scenes::IntlcTop {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::MatchSpNational;

// One cup of the list. SetPanel fills in the data, but the click is bound in Scene::Show, because
// the cell knows neither the model nor the next page.
struct Cell : Component, OwnLook {
    ELEMENT(RawImage, mEmblem);
    ELEMENT(Label, mINTLC_Title);
    ELEMENT(Label, mWinNum);
    ELEMENT(Label, mItem, text("inauguration_top_main_item"));
    ELEMENT(ItemIcon[4], mItemIcon);
    ELEMENT(Label, mWinPlayer, text("inauguration_top_win_prize"));
    ELEMENT(Label, mCautionPanel, text("inauguration_top_caution"));
    ELEMENT(Button, mButton, text("league_select_challenge"), filled);

    void Dress() override;

    // Joins two sources by the cup's id: the name and the emblem come from the master data, the
    // number of wins and the prizes from the server's reply.
    void SetPanel(const SSvMatchSpNationalCupInfo& cup) {
        auto row = BaseData::MatchSpNationalCup().get(cup.sp_national_cup_id);
        // The lookup may find nothing, so `row` is tested here and again for the emblem. Such a
        // cup keeps its cell, with its wins and prizes but without a name.
        mINTLC_Title->SetText(row ? row->name : "");
        LoadAsync(*mEmblem, AbName::Icon::SpImgName(row ? row->emblem_name : ""));
        mWinNum->SetText(T("inauguration_top_win_count") + "  " + cup.win_count);
        FillSlots(mItemIcon, cup.prize_list, [](ItemIcon& icon, SSvPrize& prize) { icon.UpdateContents(Ref(&prize)); });
    }
};

struct View : DaskExtensions::ViewBase {
    ELEMENT(Label, mTitle, text("inauguration_title"));
    ELEMENT(List<Cell>, mListSet);
};

// Load fetches the cups into mModel, Show lists those that are open, and a click hands the same
// model on to the next page.
class Scene : public Screen<Builder, View> {
    void Load() override {
        // Show reads mModel without a test, so it relies on this job having finished by then.
        AddJob(MatchSpNationalCountryListRequest::Create(), [this](auto reply) { mModel = New<NationModel>(reply); });
        SetSceneBG(AbName::Match::Bg(Shared::Match::SceneMode::SpNationalLeague, GameEvent::League));
    }

    void Show() override {
        // A cup with an is_enable_entry of 0 or less gets no cell at all, rather than a locked
        // one.
        auto open = mModel->Data->sp_national_cup_info_list.where([](auto& cup) { return cup->is_enable_entry > 0; });
        mView->mListSet.Show(open, bind(this, [this](Cell& cell, SSvMatchSpNationalCupInfo& cup) {
            cell.SetPanel(cup);
            // The click comes long after this call has returned, so it captures a Ref of its own
            // instead of the reference parameter.
            cell.mButton->onClick = bind(this, [this, cup = Ref(&cup)] { OnClickBtn(cup); });
        }));
    }

    void OnClickBtn(const Ref<SSvMatchSpNationalCupInfo>& cup) {
        // The choice must be stored before the page changes: the next page gets only the model,
        // and finds both the list and the chosen cup in it.
        mModel->UseInfo = cup;
        auto countries = New<InaugurationRequest::Builder>();
        countries->mModel = mModel;
        countries->ChangeScene();
    }

    Ref<NationModel> mModel;
};

// ---- Looks

void Cell::Dress() {
    using namespace engine::kit;
    card(column(node(), {.x = 18, .y = 18}, 12));

    Node& head = row(box(node()), {.x = 18, .y = 18}, 18);
    plate(head, kDusk);
    put(head, mEmblem);
    sized(mEmblem, 170, 170);

    Node& words = column(box(head));
    put(words, mINTLC_Title, mWinNum);
    room(words, {.width = 340, .growX = 1});
    say(mINTLC_Title, 36, kWhite, kLeft);
    say(mWinNum, 26, kGold, kLeft);

    put(column(box(node())), mItem);
    say(mItem, 24, kFaint, kLeft);
    Node& items = row(box(node()), {}, 8, kLeft);
    for (auto& icon : mItemIcon) {
        put(items, icon);
        sized(icon, 96, 96);
    }

    put(column(box(node()), {}, 12), mWinPlayer, mCautionPanel, mButton);
    mWinPlayer->SetStyle(text(23, kInk, kLeft));
    mCautionPanel->SetStyle(text(21, kFaint, kLeft));
}

SCREEN("Prefabs/LeagueandCup/cup_select_new", .top = Header::NoTop, .footer = false)

}  // namespace
}  // namespace Palvo::Scenes::IntlcTop
