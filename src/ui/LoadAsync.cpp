#include "ui/LoadAsync.h"

#include "common/Ease.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "framework/ab/Manager.h"

#include <algorithm>

using RORUR::Ab::Data, RORUR::Ab::Manager;

namespace {

constexpr float kFade = .3f;  // seconds

// Beside the image. Knows which picture was asked for last, and hides the node until that is there. The fade is its own: a
// GroupAlpha says how pale a screen wants the node to be, and has to keep that.
struct AsyncRawImage : engine::Visual {
    using Done = Callback<const Ref<engine::Texture>&>;
    String name;
    Ref<Data> data;  // the entry that is on its way
    Done done;
    double arrival = -kFade;  // when it came, if it had to be waited for

    RawImage& image() const { return *node().GetComponent<RawImage>(); }
    void Load(const String& wanted, const Done& then);
    void Show(const Ref<Data>& loaded);
    float alpha() const override;
};

void AsyncRawImage::Load(const String& wanted, const Done& then) {
    if (wanted == name && data) return void(done += then);
    if (wanted == name && image().texture()) return then(image().texture());

    name = wanted;
    done = then;
    image().SetTexture(nullptr);
    data = Manager::Initialized() ? Manager::GetData(wanted) : nullptr;
    arrival = -kFade;
    if (!data) return Show(nullptr);

    bool there = data->IsLoaded();
    if (there) {
        Manager::Load(data);
        return Show(data);
    }

    Manager::Load(data, bind(this, [this](const Ref<Data>& loaded) {
        if (loaded != data) return;
        arrival = Clock::time();
        Show(loaded);
    }));
}

void AsyncRawImage::Show(const Ref<Data>& loaded) {
    auto texture = Manager::LoadAsset<engine::Texture>(loaded);
    data = nullptr;
    image().SetTexture(texture);
    std::exchange(done, {})(texture);
}

float AsyncRawImage::alpha() const {
    if (data) return 0;
    float since = std::min(float(Clock::time() - arrival), kFade);
    return CustomEase::EaseFunc::QuadInOut(since, 0, 1, kFade);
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
    return loading ? loading->alpha() : 1;
}
