/*
 * Opens the option, account, consent, title and home screens in three languages on three window
 * sizes and expects flaws() to find nothing. The builders are made once and opened again in each
 * of the nine combinations, so a screen must cope with a builder that has been used before.
 */
#include "engine/Window.h"
#include "framework/Localize.h"
#include "model/open/GlobalMenu.h"
#include "model/open/Home.h"
#include "model/open/Options.h"
#include "model/open/Shop.h"
#include "model/open/Start.h"
#include "scenes/start/Consent.h"
#include "tests/Phone.h"
#include "tests/Screens.h"

#include <gtest/gtest.h>

using namespace Palvo::Scenes;
using BuilderRef = Ref<Palvo::Open::Builder>;

// With all that a phone may offer.
TEST(OptionScreens, AreCleanInEveryLanguageAndOnEveryPhone) {
    boot();
    logIn();
    Phone phone;
    // Language, agreement and age gate have fields that must be filled before they open; the other
    // screens are opened just as they are created.
    auto language = New<OptionLanguage::Builder>();
    language->mBackFlag = true;
    auto agreement = New<AgreementConfirmWindow::Builder>();
    agreement->info = "A";
    auto age = New<Agegate::Builder>();
    age->title = "VEUILLEZ INDIQUER VOTRE ÂGE";
    age->ages = {"(Touchez ici pour sélectionner votre âge)"};
    // clang-format off
    const BuilderRef screens[] = {
        New<OptionTop::Builder>(), New<TitleOptionTop::Builder>(), New<OptionSound::Builder>(), New<OptionGraphicSetting::Builder>(),
        New<OptionNotification::Builder>(), New<OptionDownload::Builder>(), language, New<AccountTakeoverSetting::Builder>(),
        New<AccountTakeover::Builder>(), New<AccountTakeOverID::Builder>(), New<AccountDelete::Builder>(), New<Maintainance::Builder>(),
        New<LicenseInfo::Builder>(), agreement, New<AgeVerificationWindow::Builder>(), New<AgeVerification::Args>(),
        New<AccountTransfer::Builder>(), New<RegistAccountTransfer::Builder>(), New<OptionDownloading::Builder>(),
        New<GlobalMenu::UserInfo::Builder>(), age, New<Legal::Builder>(), New<Optout::Builder>(), New<Title::Builder>(), New<HomeTop::Builder>(),
    };
    // clang-format on
    for (auto [width, height] : {std::pair(750, 1334), {360, 780}, {1334, 750}})
        for (int code : {0, 1, 3}) {
            // The window is opened anew for each language, and the language is set before any
            // screen is built in it.
            engine::Window::openUnseen(width, height);
            Palvo::Base::Localize::Manager::SetLanguage(code);
            for (auto& builder : screens) {
                open(builder);
                EXPECT_EQ(flaws(), "") << builder->sceneId() << " " << code << " " << width;
                // Pictures are taken at one width only. Their names hold the scene and the
                // language but not the size, so a second size would produce the same names again.
                if (width == 750) picture(std::string(builder->sceneId()) + "-" + std::to_string(code));
            }
        }
}
