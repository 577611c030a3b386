#pragma once
// The handle of a listener. Whoever registered keeps it; dropping its last copy ends the listening,
// whatever the source. docs/choosing.md tells the sources apart.
#include <memory>
#include <vector>

namespace runtime {

// What an event, a property or a scheduler puts behind its handles. Its destructor must end the listening.
struct RegistrationBody {
    virtual ~RegistrationBody() = default;
    virtual void unregister() = 0;
};

class [[nodiscard("the listener ends with its handle: keep it")]] Registration {
public:
    Registration() = default;
    explicit Registration(std::shared_ptr<RegistrationBody> body) : _body(std::move(body)) {}

    // Whether a source gave this handle; a source that is shut down gives an empty one.
    explicit operator bool() const { return bool(_body); }

    // Ends the listening. Does nothing when it has ended already, or for an empty handle.
    void unregister() const {
        if (auto body = _body) body->unregister();
    }

private:
    std::shared_ptr<RegistrationBody> _body;
};

// Handles that end together, the last one added first. Make it the last member of the object that listens.
class RegistrationGroup {
public:
    RegistrationGroup() = default;
    explicit RegistrationGroup(std::vector<Registration> all) : _all(std::move(all)) {}
    RegistrationGroup(RegistrationGroup&& o) noexcept : _all(std::move(o._all)) {}
    RegistrationGroup& operator=(RegistrationGroup&& o) {
        RegistrationGroup old(std::move(*this));
        _all = std::move(o._all);
        old.unregister();
        return *this;
    }
    ~RegistrationGroup();

    void addRegistration(Registration handle) { _all.push_back(std::move(handle)); }
    RegistrationGroup& operator+=(Registration handle) {
        addRegistration(std::move(handle));
        return *this;
    }

    // Ends all of them; the group can be filled again. What a handle throws comes out here, and the handles
    // added before it stay in the group.
    void unregister();

    std::size_t size() const { return _all.size(); }

    // The whole group as one handle, for an owner that keeps a single one.
    static Registration asOne(RegistrationGroup group);

private:
    std::vector<Registration> _all;
};

}
