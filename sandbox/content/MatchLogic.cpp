// The match logic package: what the playsets and kicks of the local server's matches look like.
#include "engine/Files.h"
#include "matchcore/LogicTableFile.h"
#include "sandbox/content/Content.h"
#include "sandbox/matches/Match.h"

#include <list>

namespace content {
namespace {

struct Package {
    std::vector<engine::Bundle::Asset> assets;
    std::list<std::string> files;  // what the assets refer to; in a list, they stay where they are

    template <class Row>
    void add(const std::vector<Row>& rows) {
        files.push_back(LogicTableFile<Row>::toFile(rows));
        assets.push_back({kLogicTableName<Row>, engine::AssetKind::Data, files.back()});
    }
};

}  // namespace

void makeMatchLogic(const std::string& folder) {
    MatchLogicTables tables = sandbox::matches::logicTables();
    Package package;
    package.add(tables.kickTypes);
    package.add(tables.playsets);
    package.add(tables.sceneInfos);
    package.add(tables.sceneMotions);
    files::write(folder + "/" + MATCH_LOGIC_PACKAGE, engine::Bundle::pack(package.assets));
}

}  // namespace content
