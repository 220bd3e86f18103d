// The first seconds: the maker's name, and in Japan a note on the player's age.
#include "common/AppSettings.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Palette.h"
#include "framework/scene/Manager.h"
#include "model/open/Start.h"
#include "shell/scene/Screen.h"
#include "ui/CommonFader.h"
#include "widgets/Stadium.h"

namespace Palvo::Scenes::GameStart {
namespace {

using Build = Palvo::Base::AppSettings::Manager;

struct LogoItem : CommonFader {
    ELEMENT(Label, mTxt);
};

enum Logo { Maker, AgeWarning, TapPrompt };
constexpr struct {
    const char* text;
    float force_time;     // seconds for which it stays in any case
    float skipable_time;  // seconds that follow, which a tap ends
} kLogos[] = {
    {"gamestart_logo", .3f, .9f},
    {"gamestart_age_warning", 1, 2},
    {"gamestart_tap", 0, 0},
};

constexpr float kFadeSpeed = .3f;  // other fades have 1

struct View : DaskExtensions::ViewBase {
    ELEMENT(Button, m_btn_skip, behind);
    ELEMENT(LogoItem[3], m_logo_list);
};

class Scene : public Screen<Builder, View> {
    void Show() override {
        mView->m_btn_skip->node().GetComponent<Image>()->SetColor(palette::kNight);
        mView->m_btn_skip->onClick = bind(this, [this] { ++mTaps; });
        for (auto& logo : mView->m_logo_list) logo->SetActive(false);
        PlayLogoList();
    }

    Routine PlayLogoList() {
        for (auto& logo : mView->m_logo_list) logo->animator().SetSpeed(kFadeSpeed);
        co_await Play(Maker);
        co_await FadeOut();
        if (Build::Instance()->destination() != Build::JAPAN) {
            New<GDPRCheck::Builder>()->ChangeSceneNoReturn();
            co_return;
        }

        co_await Play(AgeWarning);
        if (!mTaps) {  // whoever has tapped the warning away isn't asked to tap again
            co_await Play(TapPrompt);
            co_await until([this] { return mTaps > 0; });
        }
        co_await FadeOut();
        RORUR::Scene::Manager::ChangeSceneNoReturn("ServerSelect");
    }

    Routine Play(Logo index) {
        LogoItem& logo = *mView->m_logo_list[index];
        logo.SetActive(true);
        logo.mTxt->SetText(T(kLogos[index].text));
        logo.AnimIn();
        mTaps = 0;
        co_await seconds(kLogos[index].force_time);
        double end = Clock::time() + kLogos[index].skipable_time;
        int earlyTaps = mTaps;  // these don't end the logo
        co_await until([this, end, earlyTaps] { return mTaps > earlyTaps || Clock::time() >= end; });
    }

    // Fades out all logos that are shown, and then brings the stadium. A tap ends the fading at once.
    Routine FadeOut() {
        mTaps = 0;
        for (auto& logo : mView->m_logo_list)
            if (logo->node().active()) logo->AnimOut();
        co_await until([this] {
            bool isFading = std::ranges::any_of(mView->m_logo_list, [](auto& logo) { return logo->IsAnimPlaying(); });
            return mTaps > 0 || !isFading;
        });
        for (auto& logo : mView->m_logo_list) logo->SetActive(false);
        if (!mGround) mGround.emplace(*this);  // it stays when the age warning fades out, too
    }

    int mTaps = 0;                                // since the last logo came, or began to fade out
    std::optional<Shared::NightStadium> mGround;  // comes after the logos, or it would flash up before the first one
};

SCREEN("Prefabs/GameStart/game_start", .top = Header::NoTop, .footer = false, .look = Look::Poster, .back = false)

}  // namespace
}  // namespace Palvo::Scenes::GameStart
