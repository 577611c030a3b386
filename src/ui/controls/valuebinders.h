#pragma once
// The binders of controls that hold a value. Each reports it once when it starts, and then at every change,
// also one that the logic has asked for.
#include "runtime/canvas/controls/dropdown.h"
#include "runtime/canvas/controls/slider.h"
#include "ui/controls/selectablebinder.h"

namespace Tavik {

class ViewValueBinder : public ViewSelectableBinder {
public:
    void unMonitorAllProperties() override;

protected:
    template <class T> void report(std::string_view callback, runtime::Signal<T>& changed, T now) {
        _reports = changed.listen([this, callback](T value) { call(callback, value); });
        call(callback, now);
    }

private:
    Registration _reports;
};

// "value" in, "toggle" out.
class ViewToggleBinder : public ViewValueBinder {
public:
    void fields(FieldList& f);
    Ref<runtime::Toggle> myToggle;
    bool canChangeValue = false;

    void onCreated() override;
    void onStarted() override;
    void monitorProperties() override;
};

// "min", "max" and "value" in, "sliderCallback" out.
class ViewSliderBinder : public ViewValueBinder {
public:
    void fields(FieldList& f);
    Ref<runtime::Slider> mySlider;
    bool canChangeMinMax = false, canChangeCurrent = false;

    void onCreated() override;
    void onStarted() override;
    void monitorProperties() override;
};

// "popupListOptions" and "popupListIndex" in, "popupListIndexCallback" out.
class ViewDropdownBinder : public ViewValueBinder {
public:
    void fields(FieldList& f);
    Ref<runtime::Dropdown> myDropdown;
    bool canChangeOptions = false, canSelectOption = false;

    virtual void changeOptions(const std::vector<std::string>& options);  // adds them to those it has

    void onCreated() override;
    void onStarted() override;
    void monitorProperties() override;
};

// The same, but new options take the place of those it has, and the first is chosen.
class ViewTextDropdownBinder : public ViewDropdownBinder {
public:
    void changeOptions(const std::vector<std::string>& options) override {
        if (myDropdown) myDropdown->clearOptions();
        ViewDropdownBinder::changeOptions(options);
    }
};

}
