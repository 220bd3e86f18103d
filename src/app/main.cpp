#include "engine/Draw.h"
#include "engine/Loop.h"
#include "engine/ui/Canvas.h"
#include "tools/Sample.h"

using namespace engine;
int main(int argc, char** argv) {
    Graphics::open(750, 1334, false);
    openSample();
    DrawList list;
    for (int i = 0; i < 3; ++i) {
        Loop::frame(.1f);
    }
    list.clear(1);
    list.fill({0, 0, 750, 1334}, Color::hex(0xE8ECF1));
    Canvas::draw(list);
    Graphics::draw(list, Canvas::screen());
    Graphics::savePicture(argc > 1 ? argv[1] : "/tmp/ui.png");
}
