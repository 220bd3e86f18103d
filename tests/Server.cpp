/*
 * Gives the tests one local server, with short ways to set its replies, read its calls and open
 * the bundles it hosts.
 */
#include "tests/Server.h"

#include "engine/Files.h"
#include "engine/Node.h"
#include "framework/ab/Manager.h"
#include "tests/Hand.h"

sandbox::Server& server() {
    static struct Told : sandbox::Server {
        // Runs once, at the first call of server(), when the base class is already built.
        Told() { tellClient(); }
    } one;
    return one;
}

void answer(const std::string& call, const std::string& reply) { server().next(call + ".do", reply); }
std::string lastSent() { return server().calls().empty() ? "" : server().calls().back(); }

void openBundles(bool readList) {
    using RORUR::Ab::Manager;
    if (!Manager::Instance()) Node::Create("managers")->AddComponent<Manager>();
    // The version is the first 8 characters of the list, or empty without that file.
    std::string version = files::read(files::contentFolder() + "/host/ab_list.txt").value_or("").substr(0, 8);
    Manager::Initialize(server().root() + "assets/", version, RORUR::Ab::Define::Language::en);
    if (readList) Manager::LoadInitializeData(true, false, {}, {});
    settle();
}
