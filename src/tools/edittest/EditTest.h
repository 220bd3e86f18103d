#pragma once

#include "chara3d/MdlSetting.h"
#include "chara3d/PhotoHead.h"
#include "model/open/Page.h"

// A bench for making a head from a photo, without the server: three steps that lie over one host in turn.
namespace Palvo::Scenes::_EditTest {

enum class Seq { Photograph, Edit, Show };

struct Model : Object {
    Ref<Base::PhotoVantu::Head> mHead = New<Base::PhotoVantu::Head>();
    Ref<Base::Sim3D::MdlSetting> Body() const;  // a bald player with that head
    Callback<Seq> mOnNext;
};

template <Open::Id id>
struct Step : Overlay<id> {
    Ref<Model> mModel = New<Model>();
};

}  // namespace Palvo::Scenes::_EditTest

namespace Palvo::Scenes::_Capture {
struct Builder : _EditTest::Step<"_Capture"> {};
}  // namespace Palvo::Scenes::_Capture
namespace Palvo::Scenes::_Edit {
struct Builder : _EditTest::Step<"_Edit"> {};
}  // namespace Palvo::Scenes::_Edit
namespace Palvo::Scenes::_Show {
struct Builder : _EditTest::Step<"_Show"> {};
}  // namespace Palvo::Scenes::_Show
