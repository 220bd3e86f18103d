#include "widgets/Chara3DBanner.h"

#include "api/MasterPlayer.h"
#include "api/Menu.h"
#include "api/Player.h"
#include "chara3d/Sim3DChara.h"
#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/ui/Kit.h"
#include "model/UniformSetting.h"
#include "model/ext/Cards.h"
#include "model/ext/Lookups.h"
#include "model/ext/Numbers.h"
#include "model/ext/Players.h"
#include "ui/AbName.h"
#include "ui/LoadAsync.h"
#include "ui/Moves.h"
#include "widgets/IconPos.h"
#include "widgets/Icons.h"

#include <random>

using namespace Palvo;
using namespace Palvo::HttpRequest;
using namespace Palvo::Base::Sim3D;

WIDGET(Chara3DBanner)

static float randomBetween(float from, float to) {
    static std::minstd_rand dice{std::random_device()()};
    return std::uniform_real_distribution<float>(from, to)(dice);
}

void Chara3DBanner::Load(const Array<Ref<Info>>& players) {
    constexpr float kApart = .75f;  // metres
    m_ViewportRect->Clear();
    m_ViewportRect->SetFrame(Sim3DScene::Cheering);  // heads stay below the top line; raised hands reach it
    mCharas.clear();
    mState = Idle;

    auto all = players.where([](auto& info) { return info && info->mdl_info && info->uniform; });
    if (all.empty()) return;
    if (all.size() > kActors) all.resize(kActors);

    // Nothing is seen until play() lets all of it fade in.
    setInfo(*all[0]);
    m_img_bg->SetActive(false);
    mFront->SetActive(true);
    mFront->GetOrAddComponent<GroupAlpha>()->SetAlpha(0);

    // The players stand side by side around the middle.
    mLoading = 0;
    mState = Loading;
    for (int i = 0; i < all.size(); ++i) add(*all[i], (float(i) - float(all.size() - 1) / 2) * kApart);
}

void Chara3DBanner::setInfo(const Info& info) {
    auto style = ExtGetPlayStyle(info.playstyle_id);
    m_position->SetPosDetail(info.pos_detail);
    m_playstyle->SetActive(bool(style));
    if (style) m_playstyle->UpdateContents(info.playstyle_id, info.playstyle_master_lv);
    constexpr bool kWasLimitBreak = true;  // it would give the style another name
    String styleName = style ? PlayStyleName(style, !kWasLimitBreak) : String("");
    m_playstyle_name->SetText(ApplyRichTextColor(styleName, info.playstyle_color));
    m_career->SetText(ApplyRichTextColor(info.career, info.career_color));
    m_top_info->SetText(info.info_4);
    const String* texts[] = {&info.info_1, &info.info_2, &info.info_3};
    for (int i = 0; i < 3; ++i) m_bottom_infos[i]->SetText(*texts[i]);
    LoadAsync(*m_img_bg, AbName::Home::Banner3D_BgTex(info.banner3d_id));
    LoadAsync(*m_img_player_name, AbName::Home::Banner3D_NameTex(info.banner3d_id));
    LoadAsync(*m_img_player_name_eff, AbName::Home::Banner3D_NameEffTex(info.banner3d_id));
}

void Chara3DBanner::add(Info& info, float place) {
    constexpr int kGoalkeeper = 1, kForward = 4;
    int position = ext_pdId_to_posId(info.pos_detail);
    if (position < kGoalkeeper) position = kForward;  // whoever has no position moves like a forward

    // The banner may say how he moves. Otherwise he does as players of his position do.
    int motionType = info.motion_type > 0 ? info.motion_type : position;
    String motions = AbName::Motion::Banner3DPlayerMotion(motionType);
    if (motions.empty()) return;

    bool isGk = position == kGoalkeeper;
    info.mdl_info->is_gk = isGk;  // for MdlSettingPlayer()
    auto setting =
        MdlSettingPlayer(info.mdl_info, isGk ? UniformSetting::HomeGk(info.uniform) : UniformSetting::Home(info.uniform));
    setting->Motions = New<MotionBundlePlayerDetail>(motions);

    ++mLoading;
    auto* chara = Sim3DChara::Create(setting, bind(this, [this] { --mLoading; }));
    chara->SetAlpha(0);
    m_ViewportRect->Attach(*chara);
    chara->node().SetLocalPosition({place, 0, 0});
    mCharas.push_back(chara);
}

bool Chara3DBanner::isLoading() const {
    return mLoading > 0 || IsLoading(*m_img_bg) || IsLoading(*m_img_player_name) || IsLoading(*m_img_player_name_eff);
}

// The picture behind the players and the words fade in, and the name lands on them.
void Chara3DBanner::play() {
    constexpr Vec3 kLarge = {1.8f, 1.8f, 1}, kUsual = {1, 1, 1};
    constexpr float kLanding = .7f;  // seconds
    constexpr float kNoDelay = 0;
    for (Node* part : {m_img_bg.node(), mFront.node()}) DaskExtensions::AlphaIn01(*part);
    TweenScale::Get(m_img_player_name->node(), "Intro", kLarge, kUsual)
        .FromTo(kLarge, kUsual, kLanding, kNoDelay, TweenBase::EaseType::BounceOut);
    for (auto& chara : mCharas)
        if (chara) TweenAlphaModel::Of(chara->node()).PlayFromStart();
    mState = Playing;
    mCountdown = 3;  // seconds to the first move
    mMovesLeft = 2;  // between the first move and the first rest
}

void Chara3DBanner::CharaFadeout() {
    for (auto& chara : mCharas)
        if (chara) chara->FadeOutModel();
}

// Lets one of the players move from time to time. After a few moves they rest.
void Chara3DBanner::OnFrame() {
    if (mState == Loading && !isLoading()) play();
    if (mState != Playing || mCharas.empty()) return;
    mCountdown -= Clock::deltaTime();
    if (mCountdown > 0) return;

    auto chosen = size_t(randomBetween(0, float(mCharas.size()) - .01f));  // rounded down to one of them
    if (mCharas[chosen]) mCharas[chosen]->NextMotion();

    constexpr float kRest = 10;  // seconds
    if (mMovesLeft > 0) {
        mCountdown = randomBetween(3.5f, 4);
        --mMovesLeft;
    } else {
        mCountdown = kRest;
        mMovesLeft = int(randomBetween(3, 4.99f));  // 3 or 4
    }
}

// ---- Looks

void Chara3DBanner::Dress() {
    using namespace engine::kit;
    room(node(), {.width = 600, .height = 489, .growX = 1});  // in the proportions of its picture
    for (Node* whole : {m_img_bg.node(), m_ViewportRect.node()}) whole->Fill();
    m_ViewportRect->SetShape({});  // no ground of its own

    Node& front = *mFront.node();
    front.Fill();
    put(front, m_img_player_name_eff, m_img_player_name, m_top_info);
    for (Node* name : {m_img_player_name_eff.node(), m_img_player_name.node()}) dock(*name, {1, 0}, {-8, 8}, {320, 120});
    dock(*m_top_info.node(), {.5f, 1}, {0, -10}, {520, 44});
    shout(m_top_info, 34);

    Node& style = dock(row(box(front), {}, 8, kLeft), {0, 0}, {14, 164}, {280, 52});
    put(style, m_position, m_playstyle);
    sized(m_position, 76, 40);
    sized(m_playstyle, 48, 48);

    Node& lines = dock(column(box(front), {}, 2, TextAlign::LowerLeft), {0, 0}, {14, 12}, {260, 150});
    put(lines, m_playstyle_name, m_career, m_bottom_infos[0], m_bottom_infos[1], m_bottom_infos[2]);

    const engine::ElementBase* labels[] = {
        &m_playstyle_name, &m_career, &m_bottom_infos[0], &m_bottom_infos[1], &m_bottom_infos[2]};
    for (auto* label : labels) {
        say(*label, 22, kWhite, kLeft);
        outline(*label);
    }
}
