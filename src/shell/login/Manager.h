#pragma once

#include "api/Request.h"
#include "engine/Routine.h"

namespace Palvo::HttpRequest::Common {
struct CheckAccountDeleteResponse;
}
namespace RORUR::HttpRequest::Login {
struct BaseDataVersion;
struct GetUrlResponse;
}  // namespace RORUR::HttpRequest::Login

namespace RORUR::Login {

struct AccountTransfer;
using HttpRequest::Login::BaseDataVersion;

// The way into the game server: finds it, registers this device there or logs it in, and brings the master data. What the
// user can mend he has been asked before a callback gets a code that is not 0.
class Manager {
public:
    // The first call of every start. Its reply says where everything else is, and for which server the account is kept.
    using UrlFinished = Callback<int, String, Ref<HttpRequest::Login::GetUrlResponse>>;  // code, message, reply
    static void GetUrl(const UrlFinished& finished);

    using LoginFinished = Callback<bool, int, String>;  // is it new, code, message
    static void Login(const LoginFinished& finished);

    // The account of this device; each server has its own.
    static String Account();
    static String Uuid();
    static String TransferId();
    static String GetAccountForDraw();  // or "-"
    static bool IsAccountSaveDataExist();
    static void SaveAccountData(const String& account, const String& uuid, const String& transferId);
    static void DeleteAccount();  // with all that the preferences hold, and the photos

    using DeleteChecked = Callback<Ref<Palvo::HttpRequest::Common::CheckAccountDeleteResponse>, int, String>;
    static void CheckAccountDeleteRequest(const DeleteChecked& finished);

    // The documents of master data that the last login named, and the routine that brings one, from the cache while that is
    // the server's version. Run them all at once.
    using BaseDataFinished = Callback<const String&, const std::string&, int, const String&>;  // type, JSON, code, message
    static const Array<Ref<BaseDataVersion>>& BaseDataVersionList();
    static Routine GetBaseDataStart(Ref<BaseDataVersion> version, BaseDataFinished finished);
    static void LoadBaseData(const Callback<bool>& finished);  // them all into BaseData; false when one can't be had
    static void RemoveBaseDataCaches();

    // Sends what Transfer.h makes, once it is proved whose account it is. One that was taken over is this device's from then
    // on: log in again. Code -1: nothing was proved.
    using TransferFinished = Callback<Ref<Http::Response>, int, String>;
    static void RequestAccountTransferAsync(const Ref<AccountTransfer>& transfer, const TransferFinished& finished);

private:
    static void RegistAccount(const LoginFinished& finished);
    static void LogIn(bool isNewUser, const LoginFinished& finished);
    static void TakeBaseDataVersions(const Array<Ref<BaseDataVersion>>& versions);
};

}  // namespace RORUR::Login
