#include "widgets/Chara3DBanner.h"

#include "api/MasterPlayer.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "chara3d/Sim3DChara.h"
#include "engine/Clock.h"
#include "engine/Format.h"
#include "model/UniformSetting.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/ext/Players.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "widgets/IconPos.h"
#include "widgets/Icons.h"

#include <random>

using namespace Palvo;
using namespace Palvo::HttpRequest;
using namespace Palvo::Base::Sim3D;

WIDGET(Chara3DBanner)

static float between(float from, float to) {
    static std::minstd_rand dice{std::random_device()()};
    return std::uniform_real_distribution<float>(from, to)(dice);
}

void Chara3DBanner::Load(const Array<Ref<Info>>& players) {
    constexpr float kApart = .75f;  // metres
    m_ViewportRect->Clear();
    mCharas.clear();
    mPlays = false;
    auto all = players.where([](auto& info) { return info && info->mdl_info && info->uniform; });
    if (all.empty()) return;
    setInfo(*all[0]);
    mLoading = all.size();
    for (int i = 0; i < all.size(); ++i) add(*all[i], (float(i) - float(all.size() - 1) / 2) * kApart);
}

void Chara3DBanner::setInfo(const Info& info) {
    auto style = ExtGetPlayStyle(info.playstyle_id);
    m_position->SetPosDetail(info.pos_detail);
    m_playstyle->SetActive(bool(style));
    if (style) m_playstyle->UpdateContents(info.playstyle_id, info.playstyle_master_lv);
    m_playstyle_name->SetText(ApplyRichTextColor(style ? PlayStyleName(style, false) : String(""), info.playstyle_color));
    m_career->SetText(ApplyRichTextColor(info.career, info.career_color));
    m_top_info->SetText(info.info_4);
    const String* texts[] = {&info.info_1, &info.info_2, &info.info_3};
    for (int i = 0; i < 3; ++i) m_bottom_infos[i]->SetText(*texts[i]);
    if (m_img_player_name) LoadAsync(*m_img_player_name, AbName::Home::Banner3D_NameTex(info.banner3d_id));
}

void Chara3DBanner::add(Info& info, float place) {
    int position = std::max(1, ext_pdId_to_posId(info.pos_detail));
    bool isGk = position == 1;
    info.mdl_info->is_gk = isGk;
    auto setting =
        MdlSettingPlayer(info.mdl_info, isGk ? UniformSetting::HomeGk(info.uniform) : UniformSetting::Home(info.uniform));
    setting->Motions =
        New<MotionBundlePlayerDetail>(AbName::Motion::Banner3DPlayerMotion(info.motion_type > 0 ? info.motion_type : position));
    auto* chara = Sim3DChara::Create(setting, bind(this, [this] {
        if (--mLoading == 0) play();
    }));
    chara->SetAlpha(0);
    m_ViewportRect->Attach(*chara);
    chara->node().SetLocalPosition({place, 0, 0});
    mCharas.push_back(chara);
}

void Chara3DBanner::play() {
    for (auto& chara : mCharas)
        if (chara) TweenAlphaModel::Get(chara->node(), "AlphaCtrl", 0, 1).PlayFromStart();
    mPlays = true;
    mCountdown = 3;
    mMovesLeft = 2;
}

void Chara3DBanner::CharaFadeout() {
    for (auto& chara : mCharas)
        if (chara) chara->FadeOutModel();
}

// A few moves, and then a rest.
void Chara3DBanner::OnFrame() {
    if (!mPlays || (mCountdown -= Clock::deltaTime()) > 0) return;
    auto& chara = mCharas[size_t(between(0, float(mCharas.size()) - .01f))];
    if (chara) chara->NextMotion();
    mCountdown = mMovesLeft ? between(3.5f, 4) : 10;
    mMovesLeft = mMovesLeft ? mMovesLeft - 1 : int(between(3, 4.99f));
}
