#pragma once
// One of several texts, chosen from a list that opens over everything else:
//
//   {"Dropdown": {"caption": "@caption", "list": "@list", "item": "@list/item"}, "kids": [
//     {"name": "caption", "Label": {}},
//     {"name": "list", "active": false, "Column": {}, "kids": [
//       {"name": "item", "active": false, "Toggle": {}, "Label": {}}]}]}
#include "runtime/canvas/controls/toggle.h"
#include "runtime/canvas/label.h"

namespace runtime {

class Dropdown : public Selectable {
public:
    Dropdown() { heldScale = 1; }
    void fields(FieldList& f);
    std::vector<std::string> options;
    Ref<Label> caption;        // shows the chosen one
    Ref<Graphic> placeholder;  // shown while there is none
    Ref<SceneObject> list;
    Ref<Toggle> item;     // copied for each option; the first label in it gets the text
    Signal<int> changed;  // whoever has chosen

    void addOptions(const std::vector<std::string>& more);
    void clearOptions();  // and tells nobody of the new value

    // The number of the chosen option. It can be -1, for none, where there is a placeholder.
    int value() const { return _value; }
    void setValue(int index);

    bool isOpen() const { return bool(_outside); }
    void open();
    void close();

    void arrange() override;
    int gestures() const override { return PRESS | CLICK; }
    void onPointerClicked(const PointerEvent& event) override;
    void onSubmitted() override { isOpen() ? close() : open(); }
    void onDeactivated() override;

private:
    int lowestValue() const { return placeholder ? -1 : 0; }
    void addEntry(int index);

    int _value = 0;
    Ref<SceneObject> _outside;  // covers the screen behind the open list
    std::vector<Ref<SceneObject>> _entries;
};

}
