/*
 * Makes the data of a story without asking the server, either parsed from a JSON file or put
 * together here. In the latter case skitWith lays down the speaker and the numbered messages, and
 * the caller then appends the script to the body. The script names speaker and messages by number
 * alone, so both sides must use the same ones.
 */
#include "tools/checkers/DummySkit.h"

#include "api/Skit.h"
#include "common/RecordJson.h"
#include "engine/Files.h"
#include "engine/Log.h"

namespace Palvo::Scenes::DramaManager::DummySkit {
namespace {

using namespace HttpRequest;

constexpr int kSecretary = 1001;  // her number in the script
constexpr int kSecretaryModel = 4000000;
constexpr int kFirstListed = 9000000, kFirstOfGuide = 4000001;  // ids of messages

// Messages get consecutive ids, so two from 9000000 are 9000000 and 9000001. The script and the
// list of flags are left empty for the caller.
Ref<SSvSkitInfo> skitWith(const Array<String>& messages, int firstId) {
    auto skit = New<SSvSkitInfo>();
    skit->body = "";
    skit->roll_list = {New<SSvSkitRoll>()};
    skit->roll_list[0]->roll_id = kSecretary;
    skit->roll_list[0]->name = "秘書";
    skit->roll_list[0]->secretary_model_id = kSecretaryModel;
    for (int i = 0; i < messages.size(); ++i) {
        auto message = New<SSvSkitMessage>();
        message->id = firstId + i;
        message->body = messages[i];
        skit->message_list.add(message);
    }
    return skit;
}

// The script's command with which she says a message.
String say(int messageId) { return Format::text("MSG {0} 0 0 0 {1}\n", kSecretary, messageId); }

}  // namespace

std::string Path() { return files::dataFolder() + "/../Debug/Skit/dummy_skit.json"; }

Ref<SSvSkitInfo> Create() {
    auto json = files::read(Path());
    if (!json) logWarning("can't read ", Path());
    return json ? wire::fromJson<SSvSkitInfo>(*json) : nullptr;
}

Ref<SSvSkitInfo> CreateForMessageList(const Array<String>& messages) {
    auto skit = skitWith(messages, kFirstListed);
    for (auto& message : skit->message_list) {
        skit->cl_flag_info_list.add(New<SSvSkitClFlagInfo>());  // empty: this message asks the screen for nothing
        skit->body += say(message->id);
    }
    return skit;
}

// For the flags {7, 9} the script says 4000001, then 4000002 before each of CL_REQ 7 and CL_REQ 9,
// and at last 4000003. The middle message is stored once and said once for each flag.
Ref<SSvSkitInfo> CreateForGuideHighlight(const Array<int>& flagIds) {
    auto skit = skitWith({"強調表示テストを開始します。", "強調表示を行います。", "強調表示テストを終了します。"}, kFirstOfGuide);
    String comes = Format::text("ACTIVE {0} 0\n", kSecretary);
    String goes = Format::text("MSG_OFF\nACTIVE {0} 1\n", kSecretary);

    skit->body += say(kFirstOfGuide);
    for (int id : flagIds) {
        skit->cl_flag_info_list.add(New<SSvSkitClFlagInfo>());
        skit->cl_flag_info_list.last()->flag_idx = id;
        skit->body += comes + say(kFirstOfGuide + 1) + goes + Format::text("CL_REQ {0}\n", id);
    }
    // The last round has ended with "goes", so she has to come back before she can close.
    skit->body += comes + say(kFirstOfGuide + 2);
    return skit;
}

}  // namespace Palvo::Scenes::DramaManager::DummySkit
