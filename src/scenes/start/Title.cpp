#include "model/open/Start.h"
#include "scenes/start/TitleLogo.h"
#include "shell/scene/Screen.h"
#include "widgets/Stadium.h"
namespace Palvo::Scenes::Title {
namespace {
struct View : DaskExtensions::ViewBase {
    ELEMENT(Button, btnGameStart, behind);
    ELEMENT(Label, m_user_id, say("Account : A12345678"), top, span(.5f));
    ELEMENT(Label, m_version, say("Ver. 1.0.0"), top, span(.5f));
    ELEMENT(TitleLogo, m_title_logos, body);
    ELEMENT(Label, m_obj_tap_to_start, text("title_tap_to_start"), bottom, tall(140));
    ELEMENT(Button, btnClearCache, text("title_clear_cache"), bottom, span(.25f));
    ELEMENT(Button, btnOption, text("option_title"), bottom, span(.25f));
    ELEMENT(Label, m_license, text("title_main_txt_liscense"), bottom);
    ELEMENT(Label, m_license_c, text("title_main_txt_liscense_copyright"), bottom);
};
class Scene : public Screen<Builder, View> {
    Shared::NightStadium mGround;
};
SCREEN("Prefabs/UI/Title/Title", .top = Header::NoTop, .footer = false, .look = Look::Poster)
}
}
