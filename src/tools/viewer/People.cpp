/*
 * Turns an id into a Person that the screen can show, or into a Refusal. For players, head coaches
 * and agents, Find() sends a request of its own kind through ask(); the type of the reply then
 * picks the personOf() that fills in name, looks, neighbours and model. A secretary is put
 * together here without the server, so her callback runs before Find() returns. Failures take the
 * same way as answers: SilentCall passes a null reply with a code other than 0, and the caller
 * gets a null person with the reason. FindKit() works alike, but hands on the kit as it came.
 */
#include "tools/viewer/People.h"

#include "api/ColorDef.h"
#include "api/Dbg.h"
#include "api/MasterCoach.h"
#include "api/Player.h"
#include "api/ResCode.h"
#include "api/SecondMode.h"
#include "chara3d/MdlSetting.h"
#include "engine/Format.h"
#include "model/ClManagerData.h"
#include "model/UniformSetting.h"
#include "model/ext/Lookups.h"
#include "shell/connection/Call.h"

namespace Palvo::Scenes::PlayerViewer {
namespace {

using namespace HttpRequest;
using namespace HttpRequest::Dbg;
using namespace Base::Sim3D;

// Gives the last argument of Begin() a name: both calls pass !kRetries, which is false.
constexpr bool kRetries = true;

// Tells its caller of everything; the user is asked nothing.
struct SilentCall : Connection::Call {
    // The reply is null here and in failed(), so a callback has to look at the code before it
    // reads the reply.
    void refused(const Sent&, int code, const String& msg) override { mFinished(nullptr, code, msg); }
    void failed(const Sent& request, const String& text) override {
        mFinished(nullptr, CommonResCode::CONNECTION_ERROR, text);
        request->Exit();  // or it would wait to be sent again
    }
};

// A share of 0 to 1 becomes two hex digits: 0.5 * 255 = 127.5 is rounded to 128, "80", so the
// shares 1, 0.5 and 0 give "#FF8000". A share above 1 would need a third digit and spoil the tag.
String numberAndColor(int number, Color color) {
    auto part = [](float share) { return int(std::lround(share * 255)); };
    return Format::text("{0} <color=#{1:X2}{2:X2}{3:X2}>■</color>", number, part(color.r), part(color.g), part(color.b));
}

// The order is that of Person::looks, and the screen puts its labels beside the values by position
// alone. The body comes as text because people in suits have words there, not a number.
Array<String> looksOf(const String& body, int face, int hair, int skinColor, int hairColor) {
    return {body, Format::text("{0}", face), Format::text("{0}", hair),
        numberAndColor(skinColor, ColorDef::GetSkinColor(skinColor)),
        numberAndColor(hairColor, ColorDef::GetHairColor(hairColor))};
}

// Fills what head coaches and agents have in common, from any row with these field names.
// Neighbours, card and model are left to the caller.
template <class Row>
Ref<Person> inSuit(int id, const Row& row) {
    auto made = New<Person>();
    made->id = id;
    made->country = row.country;
    made->name = row.name;
    made->looks = looksOf("(スーツ固定)", row.face_id, row.hair_id, row.skin_color_id, row.hair_color_id);
    return made;
}

// Level and broken limit are set before the model is made, since it is built from the same player
// as the card. This is also the one overload that needs the kits: pd_id decides which of them he
// wears.
Ref<Person> personOf(const DbgModelViewPlayerResponse& reply, const UniformSettingGroup& kits) {
    auto made = New<Person>();
    auto player = reply.view;
    player->lv = 50;  // whatever he is, his card shows this level and one broken limit
    player->lb_cnt = 1;

    made->player = player;
    made->id = player->d_id;
    made->country = player->country;
    made->name = player->name;
    made->looks =
        looksOf(Format::text("{0}", player->body_id), player->face_id, player->hair_id, player->skin_color, player->hair_color);
    made->model = MdlSettingPlayer(player, kits.GetDefaultOrGk(player->pd_id));
    // Without a neighbour the id stays 0, which switches the arrow button off.
    if (reply.prev) made->prev = {reply.prev->d_id, reply.prev->name};
    if (reply.next) made->next = {reply.next->d_id, reply.next->name};
    return made;
}

// The reply holds bare ids; names and looks come from GetHeadCoachBase(), so each id above 0 needs
// a row there.
Ref<Person> personOf(const DbgModelViewHeadcoachResponse& reply, const UniformSettingGroup&) {
    auto made = inSuit(reply.view, *GetHeadCoachBase(reply.view));
    auto neighbour = [](int id) { return id > 0 ? Person::Neighbour{id, GetHeadCoachBase(id)->name} : Person::Neighbour(); };
    made->prev = neighbour(reply.prev);
    made->next = neighbour(reply.next);
    made->coach = New<ClManagerData>(reply.view, nullptr);
    made->model = MdlSettingManager(reply.view);
    return made;
}

Ref<Person> personOf(const DbgModelViewZIzavAgentResponse& reply, const UniformSettingGroup&) {
    auto made = inSuit(reply.view->agent_id, *reply.view);
    if (reply.prev) made->prev = {reply.prev->agent_id, reply.prev->name};
    if (reply.next) made->next = {reply.next->agent_id, reply.next->name};
    made->agent = reply.view;
    made->model = MdlSettingZMAgent(reply.view);
    return made;
}

// Steps over the gaps on both sides: 4000201 has 4000203 as its next id, and 4000203 has 4000201
// as its previous one. An id such as 4000200 ends in 0 and so keeps 0, none, as its previous.
// Neighbours get no names, and looks stays empty.
Ref<Person> secretary(int id) {
    auto isGap = [](int one) { return one == 4000202 || one == 4000302; };  // ids between the others that are nobody's
    bool isFirst = id % 10 == 0;                                            // the first id of each series ends in 0
    auto made = New<Person>();
    made->id = id;
    made->name = "秘書";
    made->next.id = isGap(id + 1) ? id + 2 : id + 1;
    if (!isFirst) made->prev.id = isGap(id - 1) ? id - 2 : id - 1;
    made->model = MdlSettingSecretary(id);
    return made;
}

// The callback keeps copies of kits and found, because it runs when the answer comes and ask() has
// returned by then.
template <class Response, class Request>
void ask(const Ref<Request>& request, const UniformSettingGroup& kits, const Found& found) {
    auto finished = [kits, found](const Connection::Reply& reply, int code, const String& msg) {
        if (code != 0) return found(nullptr, {code, msg});
        auto person = personOf(*reply.as<Response>(), kits);
        person->model->Motions = New<MotionBundle>(MotionBundleType::Doll);
        found(person, {});
    };
    New<SilentCall>()->Begin(request, finished, !kRetries);
}

}  // namespace

String Refusal::inShort() const {
    constexpr int kUnknownId = 10000;
    return code == kUnknownId ? String("対象IDのデータが存在しません") : message;
}

// The language goes out with the request for a player only; for the other kinds it changes
// nothing.
void Find(Type type, int id, int language, const UniformSettingGroup& kits, const Found& found) {
    switch (type) {
        case Player:
            return ask<DbgModelViewPlayerResponse>(
                DbgModelViewPlayerRequest::Create({.player_id = id, .language = language}), kits, found);
        case HeadCoach: return ask<DbgModelViewHeadcoachResponse>(DbgModelViewHeadcoachRequest::Create(id), kits, found);
        case ZMAgent: return ask<DbgModelViewZIzavAgentResponse>(DbgModelViewZIzavAgentRequest::Create(id), kits, found);
        case Secretary: return found(secretary(id), {});
    }
}

void FindKit(int team, bool isAway, const KitFound& found) {
    auto finished = [found](const Connection::Reply& reply, int code, const String& msg) {
        if (code != 0) found(nullptr, {code, msg});
        else found(reply.as<DbgModelViewUniformResponse>()->uniform, {});
    };
    New<SilentCall>()->Begin(DbgModelViewUniformRequest::Create({.npc_team_id = team, .is_away = isAway}), finished, !kRetries);
}

}  // namespace Palvo::Scenes::PlayerViewer
