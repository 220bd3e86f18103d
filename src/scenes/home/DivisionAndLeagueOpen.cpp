// What the season has opened, over its review: the new division among its neighbours, then one league after the other.
#include "api/MasterMatch.h"
#include "api/TeamInfo.h"
#include "engine/ui/Kit.h"
#include "model/ext/Lookups.h"
#include "model/open/Home.h"
#include "shell/scene/Screen.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Sound.h"
#include "ui/Tween.h"
#include "ui/layered/Clips.h"
#include "ui/layered/Followers.h"
#include "ui/layered/XguiAECtrl.h"

namespace Palvo::Scenes::Home::DivisionAndLeagueOpen_v420 {
namespace {

constexpr float kTurning = .5f;  // no tap counts while one thing gives way to the next
constexpr Color kNight = palette::faded(palette::kNight, .96f);
constexpr int kAbove = 2, kBelow = 3;  // the new division

constexpr int kSlots = kAbove + 1 + kBelow, kWidth = 680, kStep = 96;
constexpr float kBuilt = 1.2f, kGone = kBuilt + .3f;  // seconds into the pyramid's clip

String nameLayer(int slot) { return Format::text("name{0}", slot); }

// The steps fall into place from the lowest up, and the new one swells. Levels that don't exist have none.
Ref<RUZoro3::SourceClip> pyramid(int opened, int levels) {
    using namespace RUZoro3;
    auto clip = emptyClip(kWidth, kSlots * kStep, kGone + .1f);
    for (int slot = 0; slot < kSlots; ++slot) {
        int level = opened + kAbove - slot;
        if (level < 1 || level > std::max(levels, opened)) continue;
        float begins = .1f * float(kSlots - 1 - slot), y = (float(slot) + .5f) * kStep;
        int color = level == opened ? 0xE0921A : level < opened ? 0x2F6FE0 : 0x39465C;
        Layer &name = addPicture(*clip, 0, 0, 0xFFFFFF), &step = addPicture(*clip, 380 + 56 * slot, kStep - 10, color);
        name.name = nameLayer(slot);
        for (Layer* layer : {&name, &step}) {
            layer->positionX = curveOf({{0, kWidth / 2.f}});
            layer->positionY = curveOf({{begins, y - kStep}, {begins + .3f, y}});
            layer->opacity = curveOf({{begins, 0}, {begins + .2f, 1}, {kBuilt, 1}, {kGone, 0}});
            if (level == opened) layer->scaleX = layer->scaleY = curveOf({{.8f, 1}, {1, 1.25f}, {kBuilt, 1.08f}});
        }
    }
    return clip;
}

struct View : DaskExtensions::ViewBase {
    ELEMENT(Image, mBgPiramid, behind);
    ELEMENT(Button, mTapArea, behind);
    ELEMENT(Label, mWinTitleTxt);
    ELEMENT(XguiAECtrl, mDivisionList, tall(kSlots* kStep));
    ELEMENT(Label[kSlots], mDivisionListTxt);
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
            mView->mDivisionList->PlayAnimation(XguiAECtrl::END);
            co_await seconds(kGone - kBuilt);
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
        XguiAECtrl& list = *mView->mDivisionList;
        list.SetSourceClip(pyramid(opened, mBuilder->mSSvDivisionAndLeagueReveal->division_level));
        list.m_AnimeParam = {{XguiAECtrl::START, 0, kBuilt, false}, {XguiAECtrl::END, kBuilt, kGone, false}};
        list.PlayAnimation(XguiAECtrl::START);
        for (int slot = 0; slot < kSlots; ++slot) {
            auto& name = mView->mDivisionListTxt[slot];
            name->SetText(NameOf(opened + kAbove - slot));
            engine::kit::say(name, 34);
            engine::kit::put(list.node(), name);
            engine::kit::pin(*name.node(), {.5f, .5f}, {360, kStep / 2.f});
            auto* follower = name.node()->AddComponent<RUZoro3::AELayerConstraint>();
            follower->player = &list;
            follower->layerName = nameLayer(slot);
        }
    }

    String NameOf(int level) const {
        auto* division =
            mBuilder->mSSvDivisionAndLeagueReveal->division_info_list.find([level](auto& one) { return one->level == level; });
        return division ? (*division)->name : "";
    }

    void ShowLeague(int id) {
        auto league = HttpRequest::GetMatchLeague(id);
        mView->mDivisionList->SetActive(false);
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
        if (mIsFinished) Screen::OnBack2PreviousScene();
        else Sound::PalvoSound::PlaySe(se_sys::SE_SYSTEM_CANCEL);
    }

    bool mIsTapped = false, mIsFinished = false;
};

SCREEN("Prefabs/Home/division_and_league_open_v420", .look = Look::Poster)

}  // namespace
}  // namespace Palvo::Scenes::Home::DivisionAndLeagueOpen_v420
