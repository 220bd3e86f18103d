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
struct SSvZMAgentInfo;
}  // namespace Palvo::HttpRequest

// Everybody whom the game can show in space, by his id.
namespace Palvo::Scenes::PlayerViewer {

struct Builder : Page<"PlayerViewer"> {};  // the screen

enum Type : uint8_t { Player, HeadCoach, ZMAgent, Secretary };

struct Person : Object {
    struct Neighbour {
        int id = 0;
        String name = "";
    };  // 0: none
    int id = 0, country = 0;
    String name = "";
    Array<String> looks;  // body, face, hair, colours of skin and hair
    Neighbour prev, next;
    Ref<Base::Sim3D::MdlSetting> model;
    Ref<HttpRequest::SSvPlayerDetail> player;  // a person with a card has one of these three
    Ref<ClManagerData> coach;
    Ref<HttpRequest::SSvZMAgentInfo> agent;
};

// Asks the server for him, and tells who he is, or why there is nobody.
using Found = Callback<const Ref<Person>&, const String&>;
void Find(Type type, int id, int language, const UniformSettingGroup& kits, const Found& found);

}  // namespace Palvo::Scenes::PlayerViewer
