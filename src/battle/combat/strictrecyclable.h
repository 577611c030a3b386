#pragma once
// A pooled component for which it is an error to be sent back twice, or without a pool.
#include "core/names.h"
#include "core/scenetools/recyclable.h"

namespace Tavik {

class StrictRecyclable : public SimpleRecyclable {
public:
    void assignPool(std::weak_ptr<IObjectPool> pool) override {
        _home = pool;
        SimpleRecyclable::assignPool(std::move(pool));
    }

protected:
    // `kind` is what the log calls it.
    void returnToPool(std::string_view kind) {
        if (inPool())
            LogUtil::logError("Error: Trying to recycle an already recycled " + std::string(kind));
        else if (_home.expired())
            LogUtil::logError("Error: Trying to recycle " + std::string(kind) + " into null pool");
        SimpleRecyclable::recycle();
    }

private:
    std::weak_ptr<IObjectPool> _home;
};

}
