/*
 * Converts rewards between their record form and the command text of tables. toText writes the
 * string parameters first and then the numbers as name=value, and fromText reads the same shape
 * back into the two parameter blocks. The kind of a string parameter is not written, so each one
 * comes back as an ItemIdString.
 */
#include "data/rewards/rewardinfo.h"

#include "data/table/infoutil.h"

namespace Tavik {

using ParamType = ProductRewardParamType;
using ZephGameEngine::InfoUtil;

const Info<RewardInfo>& RewardInfo::empty() {
    // Never deleted, so the reference stays valid even while other statics are destroyed at exit.
    static const auto* const reward = new Info<RewardInfo>(makePtr<RewardInfo>());
    return *reward;
}

// A number's name in texts is that of its type without the ending: "quantity" stands for QuantityInt.
constexpr std::string_view NUMBER = "Int";

std::string RewardInfo::toText() const {
    List<std::string> arguments;
    for (auto& block : paramBlockString.values) arguments.push_back(block.value);
    for (auto& block : paramBlockInt.values) {
        std::string name = runtime::toText(block.type);
        if (name.ends_with(NUMBER)) name.resize(name.size() - NUMBER.size());
        name[0] = lowerText(name.substr(0, 1))[0];
        arguments.push_back(formatText("{0}={1}", name, block.value));
    }
    auto type = runtime::toText(rewardType);
    return arguments.empty() ? type : type + "(" + joinText(arguments, ", ") + ")";
}

std::optional<RewardInfo> RewardInfo::fromText(std::string_view text) {
    RewardInfo reward;
    try {
        auto command = InfoUtil::parseCommand<ProductRewardCommandType>(text);
        reward.rewardType = command.type;
        for (auto& argument : command.variables) {
            if (argument.empty()) continue;
            auto equals = argument.find('=');
            if (equals == std::string::npos) {
                reward.paramBlockString.values.push_back({argument, ParamType::ItemIdString});
                continue;
            }
            // With "grade=20" the part before the sign becomes "gradeInt", which has to match
            // GradeInt, and the value is 20.
            auto type = enumParse<ParamType>(argument.substr(0, equals) + std::string(NUMBER), true);
            auto value = parseNumber<std::int32_t>(argument.substr(equals + 1));
            // One unknown name or bad number rejects the whole text, not just that argument.
            if (!type || !value) return std::nullopt;
            reward.paramBlockInt.values.push_back({*value, *type});
        }
    } catch (const ArgumentException&) {
        return std::nullopt;
    }
    return reward;
}

}
