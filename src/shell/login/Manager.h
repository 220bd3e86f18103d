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

// The way into the game server: finds it, registers this device there or logs it in, and brings the master data. A callback
// gets the code 0 when all went well. Before it gets any other code, the user has been told and could try again.
class Manager {
public:
    // The first call of every start. Its reply says where everything else is, and for which server the account is kept.
    using UrlFinished = Callback<int, String, Ref<HttpRequest::Login::GetUrlResponse>>;  // gets code, message and reply
    static void GetUrl(const UrlFinished& finished);

    using LoginFinished = Callback<bool, int, String>;  // gets: is the account new?, code, message
    static void Login(const LoginFinished& finished);

    // The account of this device; each server has its own.
    static String Account();
    static String Uuid();
    static String TransferId();
    static String GetAccountForDraw();  // as screens show it; "-" when there is none
    static bool IsAccountSaveDataExist();
    static void SaveAccountData(const String& account, const String& uuid, const String& transferId);
    static void DeleteAccount();  // also deletes all that the preferences hold, and the photos

    using DeleteChecked = Callback<Ref<Palvo::HttpRequest::Common::CheckAccountDeleteResponse>, int, String>;
    static void CheckAccountDeleteRequest(const DeleteChecked& finished);  // asks whether the account was deleted, or will be

    // ---- BaseData.cpp

    // The last login names the documents of master data. GetBaseDataStart brings one of them: from the cache if that holds the
    // server's version of it, else from the server. Several may run at the same time.
    // Gets type, JSON, code and message.
    using BaseDataFinished = Callback<const String&, const std::string&, int, const String&>;
    static const Array<Ref<BaseDataVersion>>& BaseDataVersionList();
    static Routine GetBaseDataStart(Ref<BaseDataVersion> version, BaseDataFinished finished);
    static void LoadBaseData(const Callback<bool>& finished);  // brings them all into BaseData; false when one is missing
    static void RemoveBaseDataCaches();

    // ---- Transfer.cpp

    // Moves an account between devices, as Transfer.h describes it, once the user has proved that it is his. If he hasn't, the
    // code is -1. An account that was moved here replaces the one of this device, and the game has to log in again.
    using TransferFinished = Callback<Ref<Http::Response>, int, String>;
    static void RequestAccountTransferAsync(const Ref<AccountTransfer>& transfer, const TransferFinished& finished);

private:
    static void RegistAccount(const LoginFinished& finished);
    static void LogIn(bool isNewUser, const LoginFinished& finished);
    static void TakeBaseDataVersions(const Array<Ref<BaseDataVersion>>& versions);  // in BaseData.cpp
};

}  // namespace RORUR::Login
