#include "ui/LoadAsync.h"

#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "framework/ab/Manager.h"
#include "ui/Tween.h"

using RORUR::Ab::Data, RORUR::Ab::Manager;

namespace {

// Beside the image; knows which picture was asked for last.
struct AsyncRawImage : Component {
    using Done = Callback<const Ref<engine::Texture>&>;
    String name;
    Ref<Data> data;  // the entry that is on its way
    Done done;

    RawImage& image() const { return *node().GetComponent<RawImage>(); }
    void Load(const String& wanted, const Done& then);
    void Show(const Ref<Data>& loaded, bool waited);
};

void AsyncRawImage::Load(const String& wanted, const Done& then) {
    if (wanted == name && data) return void(done += then);
    if (wanted == name && image().texture()) return then(image().texture());

    name = wanted;
    done = then;
    image().SetTexture(nullptr);
    data = Manager::Initialized() ? Manager::GetData(wanted) : nullptr;
    if (!data) return Show(nullptr, false);

    bool there = data->IsLoaded();
    if (there) {
        Manager::Load(data);
        return Show(data, false);
    }

    image().SetWaiting(true);
    Manager::Load(data, bind(this, [this](const Ref<Data>& loaded) {
        if (loaded == data) Show(loaded, true);
    }));
}

void AsyncRawImage::Show(const Ref<Data>& loaded, bool waited) {
    auto texture = Manager::LoadAsset<engine::Texture>(loaded);
    data = nullptr;
    image().SetWaiting(false);
    image().SetTexture(texture);
    if (texture && waited) TweenAlpha::Get(node(), "AlphaIn", 0, 1).PlayFromStart();
    std::exchange(done, {})(texture);
}

}  // namespace

void LoadAsync(RawImage& image, const String& name, const Callback<const Ref<engine::Texture>&>& done) {
    image.node().GetOrAddComponent<AsyncRawImage>()->Load(name, done);
}

bool IsLoading(const RawImage& image) {
    auto* loading = image.node().GetComponent<AsyncRawImage>();
    return loading && loading->data;
}

float ArrivedShare(const RawImage& image) {
    if (IsLoading(image)) return 0;
    auto* fade = TweenAlpha::Get(image.node(), "AlphaIn");
    return fade && fade->enabled() ? fade->currentValue() : 1;
}
