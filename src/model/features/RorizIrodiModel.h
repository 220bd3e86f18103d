#pragma once

#include "engine/Object.h"

namespace engine {
class Texture;
}
namespace Palvo::Base::PhotoVantu {
class Head;
}
namespace Palvo::HttpRequest {
struct SSvGameGuide;
struct SSvPlayerDetail;
}  // namespace Palvo::HttpRequest

namespace Palvo {

// A player who is being made from a photo, and isn't kept yet. The screens on his way hand it on.
class RorizIrodiModel : public Object {
public:
    Ref<HttpRequest::SSvPlayerDetail> Player;
    Ref<Base::PhotoVantu::Head> Head;
    Ref<engine::Texture> IconTex;
    Ref<HttpRequest::SSvGameGuide> GuideSNS;  // about posting him; none once it has been seen
    bool IsBootTitle = false;
};

}  // namespace Palvo
