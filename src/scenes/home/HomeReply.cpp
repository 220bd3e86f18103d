// What the home screen's reply says for the whole game.
#include "api/ByMode.h"
#include "api/Club.h"
#include "api/Menu.h"
#include "api/Prize.h"
#include "engine/Prefs.h"
#include "framework/ConstUrl.h"
#include "model/AutoScheduling.h"
#include "model/Context.h"
#include "model/Context2.h"
#include "model/Tutorial.h"
#include "model/ext/LocalPush.h"
#include "scenes/home/HomeTop.h"
#include "shell/Achievement.h"
#include "shell/header/Navigation.h"

namespace Palvo::Scenes::HomeTop {

using Context::Flag;

// Some events are counted once a day, if the server wants that. The first visit of a day brings the login bonus.
static void armAnalytics(const HomeResponseBase& home) {
    constexpr int kNotYetCounted = 0, kNeverCounted = 2;
    bool isCounting = home.ui_fb_enable != 0;
    if (isCounting && !home.is_login_bonus) return;
    for (const char* event : {"eventPlayerDetailScene", "eventAbilityBurstClick", "eventSkillScene", "eventSkillTabClick"})
        Prefs::SetInt(event, isCounting ? kNotYetCounted : kNeverCounted);
}

static void takeMainCareer(const HomeResponseBase& home) {
    armAnalytics(home);
    Context::SetFlag(Flag::LoginBonus, home.is_login_bonus);
    Context::SetFlag(Flag::NewBg, home.club_info->is_new_dialog_clubhouse_background);
    Context::SetFlag(Flag::SpecialBgExpire, home.club_info->is_expired_clubhouse_background);

    Base::Achievement::Manager::Report(home.achievement_list);
    constexpr float kSecondsPerMs = .001f;
    AutoScheduling::SetServerDelay(AutoScheduling::AutoStatus::KLD_LEAGUE, float(home.auto_delay) * kSecondsPerMs);
    Context2::IsLockAutoDeckSelect = home.is_lock_auto_deck_select == 1;
    Context2::IsLockTweet = home.is_lock_tweet != 0;
    if (home.zizav_tutorial_seq) Base::Tutorial::ZIzav::Manager::Create(home.zizav_tutorial_seq, home.zizav_tutorial_skit_list);

    int notice = 0;  // the number of a legal notice
    for (auto& text : {home.trade_law_common_text_01, home.trade_law_common_text_02, home.trade_law_common_text_03,
             home.trade_law_common_text_04}) {
        Context2::SetVKQLawText(notice, text);
        ++notice;
    }

    Base::ConstUrl::s_REMATCH_CLOSE_FORCE = home.disable_rematch;
    Base::ConstUrl::s_TRANSFER_FACEBOOK_CLOSE_FORCE = home.disable_transfer_facebook;
    Base::ConstUrl::s_TRANSFER_APPLE_CLOSE_FORCE = home.disable_transfer_apple;
}

void TakeOver(const HomeResponseBase& home) {
    using namespace Base::Tutorial;
    // The reply in a tutorial has none of these, and would set them all to 0.
    if (!Manager::IsTutorial() && !ZIzav::Manager::IsTutorial()) {
        if (GameMode::isMainCareer()) takeMainCareer(home);
        Context::SetFlag(Flag::Notification, home.is_notification);
        HttpRequest::PerformLocalPush(home.notification, home);  // sets the reminders that the device shows later
        Context::clientMatchWait = home.client_match_wait;
    }

    Context::SetResourceInfo(home.resource);
    Context::SetPremiumPass(home.premium_pass_list);
    Context::SetClubInfo(home.club_info);
    Context::SetLockList(home.menu_lock_list);
    for (auto& badges : {home.menu_badge_list, home.menu_square_badge_list, home.menu_image_badge_list})
        Context::SetBadgeInfo(badges);

    // Without new ones, the titles and stories of an earlier reply stay. The stories of the second career are always replaced.
    if (!home.user_title_list.empty()) m_UserTitleList = home.user_title_list;
    if (!home.drama_play_phase_list.empty()) Context::SetDramaPlayPhase(home.drama_play_phase_list);
    Context::SetZIzavDramaPlayPhase(home.zizav_drama_play_phase_list);
}

}  // namespace Palvo::Scenes::HomeTop

Ref<Palvo::HttpRequest::Common::HomeResponse> Palvo::Navigation::homeReplyOf(RORUR::Scene::Base* scene) {
    auto* home = dynamic_cast<Scenes::HomeTop::Scene*>(scene);
    return home ? &home->GetResponseCache() : nullptr;
}
