#pragma once

#include "engine/String.h"

namespace RORUR::HttpRequest::Login {
struct GetUrlResponse;
}

namespace Palvo::Base {

// Type, name, and the field of GetUrlResponse, the first reply of the server. ENQUETE is a survey, and ORDER_PAYMENT the page that
// the law asks for where something is sold.
#define PALVO_ADDRESSES(ROW)                                             \
    ROW(String, s_ASSET_BUNDLE_URL, asset_bundle_url)                    \
    ROW(String, s_ASSET_BUNDLE_VERSION, asset_bundle_version)            \
    ROW(String, s_BASE_DATA_URL, base_data_url)                          \
    ROW(String, s_APP_UPDATE_URL, store_android_url)                     \
    ROW(String, s_OFFICIAL_URL, official_url)                            \
    ROW(String, s_VADI_WIKI_URL, vadi_wiki_url)                          \
    ROW(String, s_TROVEX_HISTORY_URL, trovex_history_url)                \
    ROW(String, s_SUPPORT_URL, support_url)                              \
    ROW(String, s_DELETE_SUPPORT_URL, delete_support_url)                \
    ROW(String, s_AGREEMENT_URL, agreement_common_url)                   \
    ROW(String, s_RORIZIRODI_AGREEMENT_URL, agreement_rorizirodi_url)    \
    ROW(String, s_HELP_URL, help_url)                                    \
    ROW(String, s_ORDER_PAYMENT_URL, order_payment_url)                  \
    ROW(String, s_PRIVACY_POLICY_URL, privacy_policy_url)                \
    ROW(String, s_ENQUETE_URL, enquete_url)                              \
    ROW(String, s_NOTICE_DETAIL_URL, notice_detail_url)                  \
    ROW(String, s_HELP_ITEM_DETAIL_URL, help_item_detail_url)            \
    ROW(int, s_IS_NEED_VERSION_UP, is_need_version_up)                   \
    ROW(int, s_PHOTO_CLOSE_FORCE, photo_close_force)                     \
    ROW(int, s_TRANSFER_FACEBOOK_CLOSE_FORCE, disable_transfer_facebook) \
    ROW(int, s_TRANSFER_APPLE_CLOSE_FORCE, disable_transfer_apple)

// Web pages and switches as the server gives them; no address is fixed in the client. A switch that ends in CLOSE_FORCE closes a
// part of the game while it is 1; later replies may change it.
struct ConstUrl {
#define ROW(Type, Name, key) static inline Type Name{};
    PALVO_ADDRESSES(ROW)
#undef ROW
    static inline int s_REMATCH_CLOSE_FORCE = 0;  // each reply for the home screen tells it
    static inline String s_PELLAWEB_URL;          // rewards for playing the maker's other games; the login's reply has it

    static void Take(const RORUR::HttpRequest::Login::GetUrlResponse& reply);
    static bool IsRematchBtnLock() { return s_REMATCH_CLOSE_FORCE != 0; }

    static String s_DEFAULT_URL();  // the server that names all others
    static String s_NOTICE_URL();   // in the language of the game
};

}  // namespace Palvo::Base
