#include "framework/ab/ProxyManager.h"

#include "engine/Node.h"
#include "framework/ab/Loader.h"
#include "framework/ab/Manager.h"

#include <set>

namespace RORUR::Ab {

struct ProxyManager::Wrap : Object {
    Ref<engine::Texture> obj;
    std::vector<Handle<LoadProxy>> proxies;  // the newest first
    bool isRunning = false;

    void remove(LoadProxy* proxy) {
        std::erase_if(proxies, [&](auto& one) { return !one || one == proxy; });
    }
    void complete() {
        for (auto& proxy : std::vector(proxies))
            if (proxy) proxy->onLoaded(obj, proxy.get());
    }
};

namespace {

Map<String, Ref<Object>> bank;  // a Wrap for each file; only ProxyManager may name that class
Handle<Loader> loader;
Array<Ref<Data>> unloadList(0);  // one for each load that the bank has made, the oldest first

}  // namespace

void ProxyManager::OnSingletonAwake() {
    loader = Loader::Create(&node(), downloadTimeout, downloadRetryNum, downloadParallelNum);
    loader->onFinished = [] { onFinished(); };
    loader->onError = [](String address, Ref<Data> data, Exception error) {
        loader->Retry();
        onError(address, data, error);
    };
    loader->onFailedWrite = [](String path, Ref<Data> data, Exception error) {
        loader->Exit();
        onFailedWrite(path, data, error);
    };
}

void ProxyManager::OnSingletonDestroy() {
    Manager::Unload(unloadList);
    unloadList.clear();
    bank.clear();
}

Routine ProxyManager::LoadWait(String file, Handle<LoadProxy> proxy) {
    while (proxy && !proxy->node().activeInHierarchy()) co_await nextFrame();
    if (proxy) Load(file, proxy.get());
}

void ProxyManager::Load(const String& file, LoadProxy* proxy) {
    if (!proxy->node().activeInHierarchy()) {
        Instance()->StartRoutine(LoadWait(file, proxy));
        return;
    }
    for (auto& [name, other] : bank) static_cast<Wrap*>(other.get())->remove(proxy);
    Ref<Object>& slot = bank[file];
    if (!slot) slot = New<Wrap>();
    Ref<Wrap> wrap = slot.as<Wrap>();
    wrap->proxies.insert(wrap->proxies.begin(), proxy);
    if (wrap->obj) return proxy->onLoaded(wrap->obj, proxy);
    if (!wrap->isRunning) LoadAsync(wrap, Manager::GetData(file));
    if (purgePolicy && purgePolicy()) Purge(false);
}

void ProxyManager::LoadAsync(const Ref<Wrap>& wrap, const Ref<Data>& data) {
    ProxyManager& self = *Instance();
    if (unloadList.size() >= std::max(self.unloadExecDataNum, self.unloadDataNum)) {
        Manager::Unload(Array<Ref<Data>>(unloadList.begin(), unloadList.begin() + self.unloadDataNum));
        unloadList.removeAt(0, self.unloadDataNum);
    }

    wrap->isRunning = true;
    auto take = [wrap](Ref<Data> loaded) {
        wrap->isRunning = false;
        if (!loaded || !loaded->IsLoaded()) return;
        unloadList.add(loaded);
        wrap->obj = Manager::LoadAsset<engine::Texture>(loaded);
        wrap->complete();
    };
    loader->Request(data, unbound(take));
}

void ProxyManager::Purge(bool force) {
    for (auto& [name, slot] : bank) {
        auto* wrap = static_cast<Wrap*>(slot.get());
        wrap->remove(nullptr);
        Ref<Data> data = Manager::GetData(name);
        if (wrap->obj && (force || wrap->proxies.empty()) && data && data->refcount < 1) bank.remove(name);
    }
}

void ProxyManager::ClearLoadedCallback() {
    for (auto& [name, slot] : bank)
        for (auto& proxy : static_cast<Wrap*>(slot.get())->proxies)
            if (proxy) proxy->onLoaded = nullptr;
}

DownloadInfo GetDownloadInfo(const Array<Ref<Data>>& all) {
    DownloadInfo info{0, Array<Ref<Data>>(0), Array<Ref<Data>>(0)};
    std::set<const Data*> seen;

    auto needs = [&](const Ref<Data>& data) {
        if (!seen.insert(data.get()).second) return false;
        Manager::CheckState(data);
        if (!data->IsNeedDownload()) return false;
        info.totalDatas.add(data);
        info.totalSize += data->size;
        return true;
    };

    for (auto& data : all) {
        if (!data) continue;
        bool need = needs(data);
        for (auto& other : Manager::GetDependencyData(data)) {
            bool otherNeeds = needs(other);  // asked of each, since it also adds it to the list
            need = need || otherNeeds;
        }
        if (need) info.datas.add(data);
    }

    return info;
}

int64_t GetDownloadedFileSize(const Array<Ref<Data>>& all) {
    int64_t sum = 0;
    for (auto& data : all) sum += data->DownloadedSize();
    return sum;
}

}  // namespace RORUR::Ab
