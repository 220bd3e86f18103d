#include "ui/LoadAsync.h"

#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "framework/ab/Manager.h"
#include "ui/Afterimage.h"
#include "ui/Tween.h"

using RORUR::Ab::Data, RORUR::Ab::Manager;

namespace {

// Beside the image. Knows which picture was asked for last, and hides the node until that is there.
struct AsyncRawImage : engine::Visual {
    using Done = Callback<const Ref<engine::Texture>&>;
    String name;
    Ref<Data> data;  // the entry that is on its way
    Done done;
    float share = 1;  // how far the last picture that had to be waited for has faded in
    bool fadesAlone = true;

    RawImage& image() const { return *node().GetComponent<RawImage>(); }
    void Load(const String& wanted, const Done& then);
    void Show(const Ref<Data>& loaded);
    float arrivedShare() const { return data ? 0 : share; }
    float alpha() const override { return fadesAlone ? arrivedShare() : 1; }
};

// Fades the node in with its picture. A TweenAlpha would move the node's GroupAlpha, which says how pale a screen wants the node
// to be, and has to keep that.
struct ArrivalTween : Tween<ArrivalTween, float> {
    float currentValue() const override { return node().GetComponent<AsyncRawImage>()->share; }
    void SetValue(const float& value) override { node().GetComponent<AsyncRawImage>()->share = value; }
};

void AsyncRawImage::Load(const String& wanted, const Done& then) {
    if (wanted == name && data) {  // it is on its way already
        done += then;
        return;
    }
    if (wanted == name && image().texture()) return then(image().texture());

    name = wanted;
    done = then;
    image().SetTexture(nullptr);
    data = Manager::Initialized() ? Manager::GetData(wanted) : nullptr;
    if (!data) return Show(nullptr);

    bool there = data->IsLoaded();
    if (there) {
        Manager::Load(data);  // counts this use as well, so that nobody else can unload the picture meanwhile
        return Show(data);
    }

    Manager::Load(data, bind(this, [this](const Ref<Data>& loaded) {
        if (loaded != data) return;  // another picture has been asked for meanwhile
        // While the old page fades away over this one, the picture begins as strong as that page still is. If it began at
        // nothing, there would be a hole in the screen for a moment.
        float from = DaskExtensions::ScreenCover();
        if (running()) {  // or the tween would stand still until somebody switches the node on
            auto& tween = ArrivalTween::Get(node(), "AlphaIn", from, 1);  // made with these values if there is none yet
            tween.FromTo(from, 1);
        }
        Show(loaded);
    }));
}

void AsyncRawImage::Show(const Ref<Data>& loaded) {
    auto texture = Manager::LoadAsset<engine::Texture>(loaded);
    data = nullptr;
    image().SetTexture(texture);

    // `done` is emptied before the call, which may ask for another picture and set it anew.
    Done waiting = std::exchange(done, {});
    waiting(texture);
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
    auto* loading = image.node().GetComponent<AsyncRawImage>();
    return loading ? loading->arrivedShare() : 1;
}

void SetFadesAlone(RawImage& image, bool fadesAlone) { image.node().GetOrAddComponent<AsyncRawImage>()->fadesAlone = fadesAlone; }
