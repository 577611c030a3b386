#pragma once
// The base of long lists in a scroll view. Its box is as long as all entries together, but it has copies for
// only about twice as many as can be seen; those that leave the window at one end come back at the other.
//
// Entries stand in batches, the rows of a list that scrolls up and down. In each late frame it measures
// itself and the view, so nothing has to tell it of scrolling or of a new size, and it may be only a part of
// what scrolls. Copies keep their pivot; it is their edges that are placed.
#include "runtime/canvas/controls/scrollview.h"
#include "ui/lists/copylist.h"

namespace Tavik::UI {

namespace Binder {

class ViewInfiniteListBinderBase : public ViewListBinder {
public:
    static constexpr int FRAME_ROW = runtime::BAND_CANVAS + 50;  // after all that may scroll

    void fields(FieldList& f);
    Ref<runtime::ScrollView> scrollRect;  // none: the nearest above
    Axis axis = Axis::Vertical;
    runtime::Insets padding;

    void onStarted() override;
    void onLateFrame() override;

    // Each gives the list its length, where it scrolls that way.
    virtual void applyHorizontalLayout();
    virtual void applyVerticalLayout();
    // The next late frame places all copies anew, or looks again which entries they show.
    void setLayoutDirty() { _layoutDirty = true; }
    void setRecalculate() { _recalculate = true; }

    // Throws NotSupportedException: most entries have no item.
    Ref<ZephScope> getSubUI(int index) override;
    // The entry that one of the copies shows, in the order of their making; -1 for none.
    int getRealContentIndex(int copy) const { return _shown[copy]; }
    int batchSize() const { return _measures.batchSize; }
    int visibleBatchCount() const { return _measures.visibleBatches; }

protected:
    struct Measures {
        float size = 0, spacing = 0;  // of a batch, along the axis
        int batchSize = 0;
        int visibleBatches = 0;
        float acrossOffset = 0;  // where a batch begins
        float step() const { return size + spacing; }
        bool operator==(const Measures&) const = default;
    };
    // All but the visible batches, for a view of that size without the padding.
    virtual Measures measure(Vec2 room) const = 0;
    // Measures anew, and tells whether another number of entries can be seen now.
    virtual bool recalculateViewRect();
    virtual float onSetHorizontalSize() { return length(); }
    virtual float onSetVerticalSize() { return length(); }

    virtual int getRequiredSubUICount() const;
    virtual int loadBatchSize() const { return 10; }  // how many copies it makes in one frame
    virtual void onAllSubUIScopeLoaded(int /* the last copy that was there before */) {}
    virtual void onCreateSubUI(RectTransform& rect) = 0;
    virtual void onReturnSubUI(RectTransform&) {}  // the pool gives it the template's box again

    // Shows the batches around one at the view's edge, which counts from 0 and may be a fraction.
    virtual void onCalculateContent(float firstVisible);
    virtual void placeAcross(RectTransform&, int /* its place in the batch */) {}
    virtual void onCopiesMoved() {}
    virtual bool runsBackwards() const { return false; }

    void _initializeSeq() override;
    void releaseElements(bool releaseAll) override;
    ZephScope& createSubUI(int index, const MapEntry& content) override;
    void removeSubUI(int index) override;
    void returnTemplateInstance(SceneObject& instance) override;
    void handleAdded(int index, const MapEntry& value) override;
    void handleUpdate(int index, const MapEntry& newValue, const MapEntry& oldValue) override;
    void handleRemove(int index, const MapEntry& oldValue) override;
    void handleCleared() override;

    Axis across() const { return axis == Axis::Vertical ? Axis::Horizontal : Axis::Vertical; }
    const Measures& measures() const { return _measures; }
    const std::vector<int>& copiesInOrder() const { return _copyOf; }  // of their entries

    bool isKeepScopeCount = false;  // it never gives copies back while it shows a list
    bool animatesArrivals = false;  // the activation plays also for entries that scrolling brings

private:
    int batchCount() const;
    int batchesInSight() const;
    float length() const;
    float firstVisibleBatch() const;
    int windowStart(float firstVisible) const;
    void ensureSubUICount();
    void updateSubUIState(int copy, int entry);
    void place(int copy);
    void noteCountChange();

    Measures _measures;
    List<int> _shown;          // beside subUIScope
    std::vector<int> _copyOf;  // for each entry of the window
    int _windowStart = 0;      // an entry
    float _firstVisible = 0;
    std::optional<int> _loadingSince;
    bool _layoutDirty = true, _recalculate = true;
};

}

using Binder::ViewInfiniteListBinderBase;

}
