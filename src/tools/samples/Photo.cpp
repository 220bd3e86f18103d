// Samples: what each screen of players from photos needs to be opened on its own.
#include "chara3d/PhotoHead.h"
#include "scenes/photo/Flow.h"
#include "tools/samples/Common.h"

namespace Palvo::Samples {

using namespace HttpRequest::Rorizirodi;
using namespace Base::PhotoVantu;
using namespace Scenes;

constexpr bool kFromTitle = false;
static Ref<RorizIrodiModel> photoMenu() { return New<RorizIrodiModel>(fetch(RorizirodiMenuRequest::Create()), kFromTitle); }

// Makes a player of a sample face instead of a photo. He costs a photo point, as any other.
static Ref<RorizIrodiModel> photographed() {
    auto model = photoMenu();
    Marks marks;
    for (auto& mark : Pattern::load()->marks) marks.push_back(mark.place);

    model->Head = New<Head>();
    model->Head->SetDetection(Pattern::reference(), marks);

    constexpr int kNoItem = 0;
    auto& features = model->Head->GetFeatureValues();
    auto reply = fetch(RorizirodiPlayerCreateBeginRequest::Create(Array<float>(features.begin(), features.end()), kNoItem));
    model->SetResponse(*reply, model->Head->skinType());
    return model;
}

SAMPLE(RorizIrodiItem::Builder) { builder.mModel = photoMenu(); }
SAMPLE(RorizIrodiPlayerList::Builder) { builder.mModel = photoMenu(); }
SAMPLE(TakePhoto::Builder) { builder.mModel = photoMenu(); }
SAMPLE(RorizIrodiReview::Builder) { builder.mModel = photographed(); }
SAMPLE(RorizIrodiAppearanceMenu::Builder) { builder.mModel = photographed(); }
SAMPLE(PressTakePhoto::Builder) { builder.mModel = photographed(); }
SAMPLE(SaveConferenceDialog::Builder) { builder.mPlayerName = player()->name; }

}  // namespace Palvo::Samples
