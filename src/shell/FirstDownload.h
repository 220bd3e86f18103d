#pragma once

// Fetches what the first match of the tutorial needs while the player is still on his way there.
struct FirstDownloadController {
    static void StartFirstDownload();
};
