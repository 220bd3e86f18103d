// What the season has opened, over its review: the new division among its neighbours, then one league after the other.
#include "api/MasterMatch.h"
#include "api/TeamInfo.h"
#include "engine/ui/Palette.h"
#include "model/ext/Lookups.h"
#include "model/open/Home.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Sound.h"
#include "ui/Tween.h"

namespace Palvo::Scenes::Home::DivisionAndLeagueOpen_v420 {
namespace {

constexpr float kTurning = .5f;  // no tap counts while one thing gives way to the next
constexpr Color kNight = palette::faded(palette::kNight, .96f);
constexpr int kAbove = 2, kBelow = 3;  // the new division

struct View : DaskExtensions::ViewBase {
    ELEMENT(Image, mBgPiramid, behind);
    ELEMENT(Button, mTapArea, behind);
    ELEMENT(Label, mWinTitleTxt);
    ELEMENT(Label[kAbove + 1 + kBelow], mDivisionListTxt, tall(70));
    ELEMENT(RawImage, mLeagueIcon, span(.6f), tall(400));
    ELEMENT(Label, mLeagueName);
    ELEMENT(Label, mTapTxt, text("division_open_tap"), bottom);
};

class Scene : public Screen<Builder, View> {
    void Load() override {
        for (int league : mBuilder->mSSvDivisionAndLeagueReveal->league_ids) AddJob(AbName::Icon::League(league));
    }

    void Show() override {
        mView->mBgPiramid->SetColor(kNight);
        mView->mTapArea->onClick = bind(this, [this] { mIsTapped = true; });
        Reveal();
    }

    Routine Reveal() {
        auto& opened = *mBuilder->mSSvDivisionAndLeagueReveal;
        if (opened.new_open_division_lv > 0 && opened.division_level > 0) {
            ShowDivision();
            co_await Tap();
        }
        for (int league : opened.league_ids) {
            ShowLeague(league);
            co_await Tap();
        }
        mIsFinished = true;
        Close();
    }

    Routine Tap() {
        co_await seconds(kTurning);
        mIsTapped = false;
        co_await until([this] { return mIsTapped; });
    }

    void ShowDivision() {
        int opened = mBuilder->mSSvDivisionAndLeagueReveal->new_open_division_lv;
        mView->mWinTitleTxt->SetText(T("division_open_title"));
        mView->mLeagueIcon->SetActive(false);
        for (int i = 0; i < mView->mDivisionListTxt.size(); ++i) {
            int level = opened + kAbove - i;
            mView->mDivisionListTxt[i]->SetText(
                level == opened ? "<size=48><color=#F5A623>" + NameOf(level) + "</color></size>" : NameOf(level));
        }
    }

    String NameOf(int level) const {
        auto* division =
            mBuilder->mSSvDivisionAndLeagueReveal->division_info_list.find([level](auto& one) { return one->level == level; });
        return division ? (*division)->name : "";
    }

    void ShowLeague(int id) {
        auto league = HttpRequest::GetMatchLeague(id);
        for (auto& division : mView->mDivisionListTxt) division->SetActive(false);
        mView->mWinTitleTxt->SetText(T("league_open_title"));
        mView->mLeagueName->SetText(league ? "<size=44>" + league->name + "</size>" : String(""));
        mView->mLeagueIcon->SetActive(true);
        mView->mLeagueIcon->SetCatchesRays(false);
        TweenScale::Get(mView->mLeagueIcon->node(), "In", {.4f, .4f, 1}, {1, 1, 1})
            .FromTo({.4f, .4f, 1}, {1, 1, 1}, kTurning, 0, TweenBase::EaseType::BackOut);
        Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_UNLOCK);
        LoadAsync(*mView->mLeagueIcon, AbName::Icon::League(id));
    }

    // Nothing cuts it short.
    void OnBack2PreviousScene() override {
        mIsFinished ? Screen::OnBack2PreviousScene() : void(Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_CANCEL));
    }

    bool mIsTapped = false, mIsFinished = false;
};

SCREEN("Prefabs/Home/division_and_league_open_v420", .look = Look::Poster)

}  // namespace
}  // namespace Palvo::Scenes::Home::DivisionAndLeagueOpen_v420
