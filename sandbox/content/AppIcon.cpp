// The icon of the game's window, which desktops also show for its links.
#include "engine/Files.h"
#include "sandbox/content/Brush.h"
#include "sandbox/content/Content.h"

namespace content {

void makeAppIcon(const std::string& folder) {
    constexpr int kSize = 256;  // pixels
    constexpr Color kNight = Color::hex(0x101C3A), kNavy = Color::hex(0x24407E), kGold = Color::hex(0xF2C14E),
                    kWhite = Color::hex(0xFFFFFF);

    Brush brush(kSize, kSize);
    brush.rect(.04f, .04f, .92f, .92f, .2f).keepPath().fill(kNavy, kNight);
    brush.stroke(kGold, .04f);
    brush.icon("futbol-o", .5f, .5f, .68f).fill(kWhite);
    files::write(folder + "/palvo.png", brush.png());
}

}  // namespace content
