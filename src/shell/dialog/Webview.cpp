#include "shell/Webview.h"

#include "engine/device/Device.h"
#include "engine/T.h"
#include "shell/Toast.h"

using namespace Palvo;

void Webview::Show(const String& url, const Callback<>& closed) {
    if (!engine::openUrl(url)) Toast::Show(T("common_page_unavailable"));
    closed();
}
