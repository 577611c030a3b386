// The kinds of assets that input brings.
#include <nlohmann/json.hpp>

#include "runtime/assets/assets.h"
#include "runtime/input/actions.h"
#include "runtime/packages.h"

namespace runtime {

void registerInput() {
    Assets::addKind<InputActions>(".input.json", [](const AssetFile& file) {
        return makePtr<InputActions>(fromJson<InputActionsInfo>(file.json(), file.name));
    });
}

}
