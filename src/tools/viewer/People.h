#pragma once

#include "engine/Array.h"
#include "engine/Callback.h"
#include "model/open/Page.h"

namespace Palvo {
class ClManagerData;
struct UniformSettingGroup;
}  // namespace Palvo
namespace Palvo::Base::Sim3D {
struct MdlSetting;
}
namespace Palvo::HttpRequest {
struct SSvPlayerDetail;
struct SSvTeamEditDispUniform;
struct SSvZMAgentInfo;
}  // namespace Palvo::HttpRequest

// Everybody whom the game can show in 3D, by his id.
namespace Palvo::Scenes::PlayerViewer {

struct Builder : Page<"PlayerViewer"> {};  // the screen

enum Type : uint8_t { Player, HeadCoach, ZMAgent, Secretary };

struct Person : Object {
    struct Neighbour {
        int id = 0;  // 0: there is none
        String name = "";
    };
    int id = 0, country = 0;
    String name = "";
    Array<String> looks;   // body, face, hair, colours of skin and hair
    Neighbour prev, next;  // the people with the nearest ids
    Ref<Base::Sim3D::MdlSetting> model;
    Ref<HttpRequest::SSvPlayerDetail> player;  // a person with a card has one of these three
    Ref<ClManagerData> coach;
    Ref<HttpRequest::SSvZMAgentInfo> agent;
};

// Why the server has given nothing.
struct Refusal {
    int code = 0;
    String message = "";

    String inShort() const;  // as the screen tells it: an unknown id has a sentence of its own
};

// Asks the server for the person with this id, and calls `found` with him, or with the reason why there is nobody.
using Found = Callback<const Ref<Person>&, const Refusal&>;
void Find(Type type, int id, int language, const UniformSettingGroup& kits, const Found& found);

using KitFound = Callback<const Ref<HttpRequest::SSvTeamEditDispUniform>&, const Refusal&>;
void FindKit(int team, bool isAway, const KitFound& found);  // the same for the kit of a team

}  // namespace Palvo::Scenes::PlayerViewer
