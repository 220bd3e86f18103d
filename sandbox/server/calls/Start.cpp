// Registration, login, master data, and moving or deleting an account.
#include "api/Common.h"
#include "api/FwLogin.h"
#include "api/SavedReminders.h"
#include "api/TeamEdit.h"
#include "common/AppSettings.h"
#include "common/Digest.h"
#include "common/RecordJson.h"
#include "sandbox/server/Answers.h"
#include "sandbox/server/host/Assets.h"
#include "sandbox/server/host/Gzip.h"
#include "sandbox/server/host/Words.h"
#include "sandbox/server/rules/Calendar.h"
#include "sandbox/server/rules/Leagues.h"
#include "sandbox/server/rules/Names.h"
#include "sandbox/server/rules/Skits.h"

using namespace Palvo::HttpRequest;
using namespace Palvo::HttpRequest::Common;
using namespace RORUR::HttpRequest::Login;

namespace sandbox {

static bool isOld(const String& checkCode) { return checkCode != Palvo::Base::ConstParam::CHECK_CODE(); }

// By its full name, since Common has a call GetUrl, too.
static void answer(
    World& world, const RORUR::HttpRequest::Login::GetUrlRequest& request, RORUR::HttpRequest::Login::GetUrlResponse& reply) {
    reply.is_need_version_up = isOld(request.check_code);
    reply.base_data_url = world.root;
    reply.server_id = "1";
    reply.asset_bundle_url = world.root + "assets/";
    reply.asset_bundle_version = assetVersion(world.language());

    const String& pages = world.pages;
    reply.official_url = pages + "official";
    reply.support_url = pages + "support";
    reply.delete_support_url = pages + "delete-support";
    reply.agreement_common_url = pages + "terms";
    reply.agreement_rorizirodi_url = pages + "photo-terms";
    reply.privacy_policy_url = pages + "privacy";
    reply.order_payment_url = pages + "payment";
    reply.enquete_url = pages + "survey";
    reply.store_android_url = pages + "store";
    reply.help_url = pages + "help/";
    reply.help_item_detail_url = pages + "help/item/";
    reply.notice_url = pages + "notices";
    reply.notice_detail_url = pages + "notices/";
    reply.vadi_wiki_url = pages + "wiki";
    reply.trovex_history_url = pages + "history";
}

static void answer(World& world, const RegistAccountRequest&, RegistAccountResponse& reply) {
    world.create();
    copySameFields(*world, reply);
}

constexpr int kMasterDocuments = 5;  // their types count from 1

// The document of the leagues names the clubs in them, and so it changes with every season of an account.
static std::string masterDocument(World& world, int type) {
    constexpr int kWithLeagues = 4;
    if (type != kWithLeagues) return world.packedMaster(type);
    auto document = shallowCopy(world.master().c4);
    document->MatchLeague = leaguesToEnter(world.career(Mode::Main), world.master());
    return packGzip(wire::toJson(*translated(*document, world.language())));
}

static void answer(World& world, const LoginRequest& request, LoginResponse& reply) {
    if (isOld(request.check_code)) refuse("CLIENT_VERSION_UPDATE", "新しいバージョンがあります。");
    // The title screen has already told the user that the old club is lost, and asked whether to begin again.
    if (world.noticeOfLoss(request.account, request.secure_id)) world.beginAgain(request.account, request.uuid);
    world.identify(request.account, request.uuid, request.secure_id);
    world.signIn();
    world->language = request.lang;
    reply.sid = world->session;
    for (int type = 1; type <= kMasterDocuments; ++type) {
        auto version = New<BaseDataVersion>();
        version->type = Format::number(int64_t(type));
        version->version = digest::toHex(digest::md5(masterDocument(world, type)));
        reply.basedata_version.add(version);
    }
}

static void answer(World& world, const GetBaseDataRequest& request, GetBaseDataResponse& reply) {
    int type = int(Format::toWhole(request.type).value_or(0));
    if (type < 1 || type > kMasterDocuments) refuse("BASE_DATA_NOT_EXSIT", "申し訳ありません。見つかりませんでした。");
    reply.data = digest::toBase64(masterDocument(world, type));
}

// ---- To another device

static void answer(World& world, const AccountTransferPasswordRegistRequest& request, AccountTransferPasswordRegistResponse&) {
    world.identify(request.account, request.uuid, request.secure_id);
    if (request.transfer_id != world->transfer_id) refuse("TRANSFER_DATA_NO_ACCOUNT", "引き継ぎIDが正しくありません。");
    world->transfer_password = request.password;
}

static void answer(World& world, const AccountTransferRequest& request, AccountTransferResponse& reply) {
    if (!world.takeOver(request.transfer_id, request.password))
        refuse("TRANSFER_PASSWORD_DIFFER", "引き継ぎIDまたはパスワードが違います。");
    reply.account_id = world->account_id;
    reply.uuid = world->uuid;
}

// Tries the password on the account that this device has already.
static void answer(World& world, const CheckAccountTransferRequest& request, CheckAccountTransferResponse&) {
    bool isKnown = world.open(request.account) && world->uuid == request.uuid;
    // With the right password, takeOver() only opens this same account once more.
    if (!isKnown || !world.takeOver(world->transfer_id, request.password))
        refuse("TRANSFER_PASSWORD_DIFFER", "引き継ぎIDまたはパスワードが違います。");
}

// ---- Deletion, and the first call of a session

constexpr int kDaysUntilDeletion = 15;

// Whether the account is deleted by now. Its day must have come on two visits, a day apart, so that a clock which is wrong for
// one of them costs nobody his club. The first of these visits is noted here.
static bool confirmDeletion(World& world) {
    if (world.now() < world->deleted_at) {
        world->deletion_seen_at = 0;
        return false;
    }
    if (!world->deletion_seen_at) world->deletion_seen_at = world.now();
    return world.since(world->deletion_seen_at) >= kDay;
}

static void answer(World& world, const CheckAccountDeleteRequest& request, CheckAccountDeleteResponse& reply) {
    enum { Waits = 1, Deleted };  // the title asks the user whether to log in, or lets him only begin anew
    if (String loss = world.noticeOfLoss(request.account, request.secure_id)) {
        reply.del_status = Waits;  // logging in then begins a new club
        reply.dialog_msg = loss;
        return;
    }
    world.identify(request.account, request.uuid, request.secure_id);
    if (!world->deleted_at) return;

    reply.del_status = confirmDeletion(world) ? Deleted : Waits;
    reply.dialog_msg =
        reply.del_status == Deleted
            ? world.sentence("このアカウントは削除されました。クラブのデータはここに残っています：", world.folder() + ".json")
            : world.sentence("ログインしないと、このアカウントは次の日付以降に削除されます：",
                  localDateText(world->deleted_at, "yyyy/MM/dd"));
}

static void answer(World& world, const AccountDeleteEntryRequest&, AccountDeleteEntryResponse&) {
    world->deleted_at = world.now() + kDaysUntilDeletion * kDay;
    world->deletion_seen_at = 0;
}

// There is nothing to do: each login tells the language.
static void answer(World&, const AccountTransferLanguageSetRequest&, AccountTransferLanguageSetResponse&) {}

static void answer(World& world, const LoginAppRequest& request, LoginAppResponse& reply) {
    copySameFields(request, world.ofAccount<SavedReminders>());  // what the user wants to be reminded of
    world->deleted_at = 0;                                       // whoever logs in keeps his account

    constexpr int kDigits = 7, kHex = 16;  // as many digits as always fit into an int
    reply.user_id = std::stoi(std::string(world->account_id.substr(0, kDigits)), nullptr, kHex);
    reply.tutorial_seq = world->tutorial_seq;
    constexpr int kOver = 0, kFounding = 1;  // the end of the tutorial, and its first part
    if (world->tutorial_seq != kOver) {
        bool isFounded = world->tutorial_seq > kFounding;
        reply.tutorial_skit_list = tutorialSkits(world, isFounded);
        reply.tutorial_skit_prize_list = tutorialPrizes(world);
    }

    reply.is_login_bonus = !world->has_stamped;
    reply.pellaweb_url = world.pages + "offers/";

    // The client doesn't read these three.
    reply.drama_appear_phase_list = Array<int>(0);
    reply.hometown = world.career().edit->hometown;
    reply.country = kJapan;

    // The client may show teams of clubs, and cards that shine.
    reply.enable_club_team = 1;
    reply.hc_rendering_valid = 1;
}

ANSWERS(CommonCalls, FwLoginCalls)

}  // namespace sandbox
