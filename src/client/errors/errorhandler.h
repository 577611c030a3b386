#pragma once
// Where every failure ends that the player has to see. The caller names the ways on that it can cope with,
// and learns which one was chosen. A restart is carried out here, and fails the future with
// RestartGameException.
#include "client/errors/errors.h"
#include "core/names.h"

namespace Tavik {

class ErrorHandler {
public:
    using Answer = Future<ErrorResolution>;
    using CustomErrorHandler =
        std::function<Answer(const std::exception_ptr& exception, ErrorResolution option)>;

    static Answer handleError(const std::exception_ptr& exception, ErrorResolution option);

    // Answers in place of the player for exactly this type. Throws ArgumentException where it has a handler.
    template <class T> static void addHandler(CustomErrorHandler handler) {
        handlers().add(typeid(T).name(), std::move(handler));
    }

    // Some refusals of the server allow only one way on, or none.
    static ErrorResolution finalizeErrorResolution(ErrorResolution options,
                                                   const std::exception_ptr& exception);
    static Answer showErrorPopup(const std::exception_ptr& exception, ErrorResolution options);
    static void softRestart();
    static void hardRestart();

private:
    static OrderedMap<std::string, CustomErrorHandler>& handlers();  // by the name of the type
};

}
