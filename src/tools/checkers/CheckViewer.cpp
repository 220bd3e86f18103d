#include "api/Skit.h"
#include "engine/device/Device.h"
#include "model/open/Tools.h"
#include "shell/skit/Drama.h"
#include "tools/checkers/CheckFile.h"
#include "tools/checkers/DummySkit.h"
#include "tools/samples/Sample.h"

namespace Palvo::Scenes::HyphenationChecker::CheckViewer {
namespace {

class Scene : public Drama::Scene {
    void OnStoryEnd() override {
        ShowLog();
        String folder = "file://" + Checkers::hyphenationLogFolder(), log = mBuilder.as<Builder>()->outputName;
        engine::Device::get().openAddress(folder);
        if (!log.empty()) engine::Device::get().openAddress(folder + log);
    }
};

SCREEN("Debug/Tools/text_checker_viewer", .top = Header::NoTop, .footer = false, .look = Look::Poster)
SAMPLE(Builder) { builder.skit = DramaManager::DummySkit::CreateForMessageList({"検索が終了しました。"}); }

}  // namespace
}  // namespace Palvo::Scenes::HyphenationChecker::CheckViewer
