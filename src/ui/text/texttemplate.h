#pragma once
// Texts in which each name in braces stands for a value: "Lv {level}". Braces cannot be escaped; what does
// not enclose a name stays as it stands.
#include <functional>
#include <string>
#include <vector>

namespace Tavik::TextTemplateHelper {

using Template = std::vector<std::string>;  // what stands still, and a slot for each variable

// Fills the template anew. Each slot is told as soon as it is there, and is empty until somebody writes it.
void parseVariables(std::string_view rawText, Template& pieces,
                    const std::function<void(const std::string& variableName, int slotIndex)>& onMatch);
std::string writeTemplate(const Template& pieces);

}
