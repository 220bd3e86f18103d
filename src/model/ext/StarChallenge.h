#pragma once

#include "engine/Object.h"
#include "engine/String.h"

namespace Palvo {
struct PlayStyleBuffData;
}

namespace Palvo::HttpRequest {
namespace EventNurture {
struct SSvEventNurtureLearnData;
}

// What a player can learn in the star challenge.
inline namespace SSvExt {

String GetLearnNameFromType(int type);
// The kind of lesson: an ability, a skill or a buff.
String GetLearnName(const Ref<EventNurture::SSvEventNurtureLearnData>& data);
PlayStyleBuffData GetBuffData(const Ref<EventNurture::SSvEventNurtureLearnData>& data);
// Whether it may take the slot of the other one.
bool IsEnableOverwrite(
    const Ref<EventNurture::SSvEventNurtureLearnData>& data, const Ref<EventNurture::SSvEventNurtureLearnData>& other);

}  // namespace SSvExt
}  // namespace Palvo::HttpRequest
