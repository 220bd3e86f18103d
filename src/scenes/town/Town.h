#pragma once

// What the screens of the town share.

#include "api/ByMode.h"
#include "model/ext/Numbers.h"
#include "model/features/TownModel.h"
#include "model/open/With.h"
#include "shell/Guide.h"
#include "shell/scene/Screen.h"
#include "widgets/Change.h"

namespace Palvo::Scenes::Town {

// How the stadium and the clubhouse differ. Their things are tenants of the one, and equipment of the other.
struct Kind {
    String (*building)(int tileId);       // the name of its picture on the map
    String (*windowPicture)(int tileId);  // the name of its picture in windows
    String (*icon)(int thingId);
    int prizeType;  // the type of prize that its things are
    Ref<HttpRequest::SSvGameGuide> Api::TownHomeResponse::*guide;
    int expansionFlag;  // the request by which its guide points at the button for an expansion
    int additionFlag;   // the same for the free place in the list of things
    const char *levelKey, *unitKey, *maxCostKey, *questionKey, *doneKey, *doneAutoKey;
    const char* unknownFlagPlace;  // begins the log about what a guide asks for in vain
    const char* unknownComboLog;
};
const Kind& KindOf(Type type);

using ::With;
// This one also tells the other screen which of the two buildings it is about.
template <class Builder>
Ref<Builder> With(const Ref<TownModel>& model, Type type) {
    auto builder = With<Builder>(model);
    builder->mType = type;
    return builder;
}

// Plays a guide, once; `targetOf` gives what its script points at, or none.
void Explain(
    Ref<HttpRequest::SSvGameGuide>& stored, ReportSeen report, Component& view, const std::function<Node*(int flag)>& targetOf);

inline constexpr const char* kNoCaption = "";  // for the icon of a thing

String RedIfShort(const String& text, int needed, int owned);

// A value now and at the next level.
struct BeforeAfter : Shared::Change {
    void Set(const String& title, const String& before, const String& after);  // hidden without a title
    void SetCost(const Facility& facility);
    void SetEffect(const Facility& facility);
};

}  // namespace Palvo::Scenes::Town
