#pragma once
// The events of one screen, whose listeners all end together when it hides. The events stay, ready for the
// next showing; the bag owns them.
//
//   VoClearBag _clearEvents;
//   VoEvent<int>& _pageChanged = *VoEventExtension::createWithBag<int>(_clearEvents);
#include "reactive/event.h"

namespace Tavik {

class VoClearBag {
public:
    template <class Event> Ptr<Event> add(Ptr<Event> event) {
        _events.push_back(event);
        return event;
    }

    // Clears every event, the last one added first; what one adds meanwhile is left alone.
    void invokeClear(bool removeElement = false) {
        for (auto i = _events.size(); i-- > 0;) {
            _events[i]->clear();
            if (removeElement) _events.erase(_events.begin() + i);
        }
    }
    std::size_t size() const { return _events.size(); }

private:
    List<Ptr<IClearableEvent>> _events;
};

namespace VoEventExtension {
template <class... A> Ptr<VoEvent<A...>> createWithBag(VoClearBag& bag) {
    return bag.add(makePtr<VoEvent<A...>>());
}
}

}
