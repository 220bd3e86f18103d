#pragma once

#include "chara3d/MdlSetting.h"
#include "chara3d/PhotoHead.h"
#include "model/open/Page.h"

// A bench for making a head from a photo, without the server. Its three windows open one after the other over the same page.
namespace Palvo::Scenes::EditTest {

enum class Seq { Photograph, Edit, Show };

struct Model : Object {
    Ref<Base::PhotoVantu::Head> mHead = New<Base::PhotoVantu::Head>();
    Ref<Base::Sim3D::MdlSetting> Body() const;  // a bald player who has that head
    Callback<Seq> mOnNext;
};

template <Open::Id id>
struct Step : Overlay<id> {
    Ref<Model> mModel = New<Model>();  // the page hands its own on; this one is for a window that is opened alone
};

}  // namespace Palvo::Scenes::EditTest

namespace Palvo::Scenes::EditTest::Capture {
struct Builder : Step<"_Capture"> {};
}  // namespace Palvo::Scenes::EditTest::Capture
namespace Palvo::Scenes::EditTest::Edit {
struct Builder : Step<"_Edit"> {};
}  // namespace Palvo::Scenes::EditTest::Edit
namespace Palvo::Scenes::EditTest::Show {
struct Builder : Step<"_Show"> {};
}  // namespace Palvo::Scenes::EditTest::Show
