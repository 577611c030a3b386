/*
 * Checks futures and promises: the order in which handlers run, the progress that derived futures
 * report, the one warning for a failure that nobody looks at, and that abandoned chains free what
 * they hold. Most tests build futures from promises, complete these by hand and compare the trace
 * of the handlers or the captured log. The tests at the end cover threads and FutureControl, which
 * passes on the answer to its latest request.
 */
#include <gtest/gtest.h>

#include <thread>

#include "basics/log.h"
#include "core/names.h"

using namespace Tavik;
using runtime::isKind, runtime::LogCapture, runtime::makeError, runtime::messageOf;

namespace {

using Trace = List<std::string>;

// Notes which of a future's handlers run. The success handler comes first, to show that it still runs last.
template <class A> void watch(Trace& trace, const std::string& name, const Future<A>& future) {
    future.onSuccess([&trace, name](const A&) { trace.push_back(name + ".success"); });
    future.onFailure([&trace, name](auto&) { trace.push_back(name + ".failure"); });
    future.onComplete([&trace, name](auto&) { trace.push_back(name + ".complete"); });
}

struct Animal {
    virtual ~Animal() = default;
};
struct Cat : Animal {};

// Derived from the exception for an abort. The warning for unhandled failures treats it like any
// other error, while FutureControl passes over it in silence.
struct Worse : FutureAbortedException {};

}

// source -> left -----> joined -> all -> checked (fails) -> rescued
//       \-> right -> inner /
TEST(Future, ADiamondRunsDepthFirstWithCompletionBeforeSuccess) {
    Trace trace;
    auto note = [&](const char* what) { trace.push_back(what); };
    Promise<int> source([] { return 0.25f; }), inner([] { return 0.25f; }), fallback([] { return 0.125f; });

    watch(trace, "source", source.future());
    auto left = source.future().map([&](int n) {
        note("left()");
        return n + 1;
    });
    auto right = source.future().flatmap([&](int) {
        note("right()");
        return inner.future();
    });
    // Has a progress of its own, a constant 1, so that its share in the average of all can be told
    // from those of the other two.
    auto joined = left.combine(
        right,
        [&](int a, int b) {
            note("joined()");
            return a * b;
        },
        [] { return 1.0f; });
    auto all = futures::sequence(List<Future<int>>{left, right, joined});
    auto checked = all.flatmap([&](const List<int>& values) {
        note("checked()");
        EXPECT_EQ(values, (List<int>{2, 10, 20}));
        return futures::failure<int>("odd");
    });
    auto rescued = futures::recoverWith(checked, [&](const std::exception_ptr& error) {
        note("rescued()");
        EXPECT_EQ(messageOf(error), "odd");
        return fallback.future();
    });
    watch(trace, "inner", inner.future());
    watch(trace, "left", left);
    watch(trace, "right", right);
    watch(trace, "joined", joined);
    watch(trace, "all", all);
    watch(trace, "checked", checked);
    watch(trace, "rescued", rescued);

    auto step = [&](auto&& complete) {
        trace.clear();
        complete();
        return trace;
    };
    auto progress = [&] {
        return std::vector{left.progress(), right.progress(),   joined.progress(),
                           all.progress(),  checked.progress(), rescued.progress()};
    };

    // The fourth value is the average (0.25 + 0.25 + 1) / 3 = 0.5, and what is derived from all
    // follows it.
    EXPECT_EQ(progress(), (std::vector{0.25f, 0.25f, 1.0f, 0.5f, 0.5f, 0.5f}));

    // The completion handlers and the derived futures come first, each with everything that hangs
    // on it. The success handler of source was added before them and still runs last.
    EXPECT_EQ(step([&] { source.resolve(1); }), (Trace{"source.complete", "left()", "left.complete",
                                                       "left.success", "right()", "source.success"}));
    // Left is done and counts 1, while right now follows inner with 0.25. The average is 2.25 / 3
    // = 0.75.
    EXPECT_EQ(progress(), (std::vector{1.0f, 0.25f, 1.0f, 0.75f, 0.75f, 0.75f}));

    // Right attached itself to inner when source completed, so after the watcher, and its part
    // follows inner.success. Its own watchers come last, as joined and all were attached to it
    // earlier.
    EXPECT_EQ(step([&] { inner.resolve(10); }),
              (Trace{"inner.complete", "inner.success",                //
                     "joined()", "joined.complete", "joined.success",  // from right's first step
                     "checked()", "rescued()", "checked.complete", "checked.failure",  // from its second
                     "all.complete", "all.success", "right.complete", "right.success"}));
    // Checked has failed and still reports 1, since it is completed. Rescued has moved on to the
    // progress of fallback.
    EXPECT_EQ(progress(), (std::vector{1.0f, 1.0f, 1.0f, 1.0f, 1.0f, 0.125f}));

    EXPECT_EQ(step([&] { fallback.resolve(7); }), (Trace{"rescued.complete", "rescued.success"}));
    EXPECT_EQ(rescued.value(), 7);
    EXPECT_EQ(rescued.progress(), 1);
}

TEST(Future, IsDecidedOnceAndHandlersAddedLaterRunAtOnce) {
    LogCapture log;
    Promise<int> good, bad;
    EXPECT_THROW(good.future().value(), Exception);
    EXPECT_THROW(good.value(), Exception);
    good.resolve(1);
    // The first decision stands. What comes later is ignored without an exception, and a late
    // rejection is not reported either.
    good.resolve(2);
    good.reject("late");
    EXPECT_EQ(good.future().value(), 1);
    EXPECT_EQ(good.future().exception(), nullptr);
    EXPECT_EQ(good.future(), good.future());
    EXPECT_TRUE(log.lines().empty());

    auto error = makeError(FormatException("broken"));
    bad.reject(error);
    bad.resolve(3);
    EXPECT_EQ(bad.future().exception(), error);
    EXPECT_THROW(bad.future().value(), FormatException);
    // The promise gives a validation, which does not throw: for a failure its value is the default
    // of the type, and its text is the message.
    EXPECT_EQ(bad.value().value(), 0);
    EXPECT_EQ(bad.value().toText(), "broken");

    Trace trace;
    watch(trace, "good", good.future());
    watch(trace, "bad", bad.future());
    // On a decided future each handler runs at the moment it is added, so success comes before
    // completion here, the other way round than in a running completion.
    EXPECT_EQ(trace, (Trace{"good.success", "good.complete", "bad.failure", "bad.complete"}));
}

TEST(Future, HandlersAddedDuringACompletionRunNested) {
    Trace trace;
    Promise<int> p;
    p.future().onComplete([&](auto&) {
        trace.push_back("first");
        // The outcome is set before the first handler runs. Handlers added from within therefore
        // run at once, ahead of those that were already waiting.
        EXPECT_TRUE(p.future().isSuccess());
        watch(trace, "nested", p.future());
    });
    p.future().onComplete([&](auto&) { trace.push_back("second"); });
    p.resolve(1);
    EXPECT_EQ(trace, (Trace{"first", "nested.success", "nested.complete", "second"}));
}

TEST(Future, AFailureIsReportedOnceWhereNobodyLooks) {
    const std::string warning = "Unhandled Promise Failure Type: FormatException Message: broken";
    // Rejects a fresh promise after prepare has attached its handlers, and gives the one line that
    // was logged, an empty text for none, or "several".
    auto rejected = [](std::exception_ptr error, auto prepare) {
        LogCapture log;
        Promise<int> p;
        prepare(p.future());
        p.reject(error);
        auto lines = log.lines();
        return lines.empty() ? "" : lines.size() > 1 ? "several" : lines[0].level + ": " + lines[0].text;
    };
    auto broken = makeError(FormatException("broken"));
    auto nothing = [](auto) {};
    EXPECT_EQ(rejected(broken, nothing), "warning: " + warning);
    EXPECT_EQ(rejected(broken, [](auto f) { f.onSuccess([](int) {}); }), "warning: " + warning);
    // The derived future fails too, but that still makes a single warning.
    EXPECT_EQ(rejected(broken, [](auto f) { f.map([](int n) { return n; }); }), "warning: " + warning);
    EXPECT_EQ(rejected(broken, [](auto f) { f.template as<float>(); }), "warning: " + warning);
    EXPECT_EQ(rejected(broken, [](auto f) { f.onFailure([](auto&) {}); }), "");
    EXPECT_EQ(rejected(broken, [](auto f) { f.onComplete([](auto&) {}); }), "");
    // A handler on the view counts for the source as well.
    EXPECT_EQ(rejected(broken, [](auto f) { f.template as<float>().onFailure([](auto&) {}); }), "");
    EXPECT_EQ(rejected(FutureAbortedException::Shared(), nothing), "");
    EXPECT_EQ(rejected(makeError(Worse()), nothing),
              "warning: Unhandled Promise Failure Type: Worse Message: The operation was canceled.");

    // What is derived from a failure that is there already is judged in that very call.
    LogCapture log;
    Promise<int> p;
    p.future().onFailure([](auto&) {});
    p.reject(broken);
    EXPECT_EQ(log.count(), 0);
    // The derived future fails with the error at once and has no handler of its own, so it warns,
    // although the source was looked at.
    EXPECT_EQ(p.future().map([](int n) { return n; }).progress(), 1);
    EXPECT_EQ(log.count(warning), 1);
    // A failure made without a promise gives no warning, not even through what is derived from it,
    // and its progress is 0 and not 1.
    EXPECT_EQ(futures::failure<int>(broken).map([](int n) { return n; }).progress(), 0);
    EXPECT_EQ(log.count(), 1);
}

TEST(Future, WhatAHandlerThrowsReachesWhoCompletesAndFreesTheRest) {
    auto held = std::make_shared<int>();
    Promise<int> p;
    auto pending = p.future().map([](int) -> int { throw FormatException("odd"); });
    p.future().onSuccess([held](int) { ADD_FAILURE() << "ran after the exception"; });
    // The exception goes through resolve to its caller. The promise is decided by then, the
    // derived future never will be, and the handlers that had not run yet are thrown away, which
    // the count of held shows.
    EXPECT_THROW(p.resolve(1), FormatException);
    EXPECT_TRUE(p.future().isSuccess());
    EXPECT_FALSE(pending.isCompleted());
    EXPECT_EQ(held.use_count(), 1);
    // On a decided future the function runs inside map itself, so the exception comes out there.
    EXPECT_THROW(p.future().map([](int) -> int { throw FormatException("odd"); }), FormatException);

    // Unlike map, tryMap turns the exception into a failed future.
    auto caught = futures::tryMap(futures::success(1), [](int) { throw FormatException("odd"); });
    EXPECT_TRUE(isKind<FormatException>(caught.exception()));
    // With an empty function the value is passed through unchanged.
    EXPECT_EQ(futures::tryMap(futures::success(2), Callback<int>()).value(), 2);
    EXPECT_EQ(futures::tryMap(futures::success(2), [](int n) { return n * 0.5f; }).value(), 1.0f);
}

TEST(Future, NothingThatNeverCompletesIsKept) {
    // Each function below keeps a copy, so the count tells whether any handler is still alive
    // somewhere.
    auto held = std::make_shared<int>();
    {
        Promise<int> a, b;
        auto f = a.future().map([held](int n) { return n; }, [held](float p) { return p; });
        auto g = f.flatmap([held, b](int) { return b.future(); });
        auto h = g.combine(b.future(), [held](int x, int y) { return x + y; });
        auto i = futures::recoverWith(h, [held](auto&) { return futures::success(1); });
        auto j = futures::sequence(List<Future<int>>{a.future(), b.future(), i, i});
        auto k = j.as<List<int>>().andThen([held](auto&) {});
        k.as<std::any>().onSuccess([held](auto&) {});
        Promise<int> c;
        c.completeWith(i);
        // Resolving a starts the chain, which then waits for b, and b is never completed. This
        // leaves half-finished futures as well as untouched ones.
        a.resolve(1);
        EXPECT_GT(held.use_count(), 1);
    }
    // With the last promise and future gone, the count is back at 1. A handler that held its own
    // future in a circle would keep it higher.
    EXPECT_EQ(held.use_count(), 1);
}

TEST(Future, AProgressCanBeMappedAndFollowsTheSecondHalf) {
    float done = 0.5f;
    Promise<int> source([&] { return done; }), inner;
    auto half = [](float p) { return p / 2; };
    auto mapped = source.future().map([](int n) { return n; }, half);
    auto chained = source.future().flatmap([&](int) { return inner.future(); }, half);
    EXPECT_EQ(mapped.progress(), 0.25f);
    // The function is asked again on each call, and its result is not limited to the range from 0
    // to 1.
    done = -3;
    EXPECT_EQ(source.future().progress(), -3);
    source.resolve(1);
    source.setProgressFn([] { return 0.5f; });
    EXPECT_EQ(source.future().progress(), 1);
    // Once the future is completed the mapping is no longer applied: the result is 1 and not a
    // half.
    EXPECT_EQ(mapped.progress(), 1);
    // Source is done, so inner counts now. It has no progress yet, and half of 0 is 0; with 0.5 it
    // becomes 0.25.
    EXPECT_EQ(chained.progress(), 0);
    inner.setProgressFn([] { return 0.5f; });
    EXPECT_EQ(chained.progress(), 0.25f);
}

TEST(Future, CombineWaitsForTheLaterSuccessOrTheFirstFailure) {
    auto text = [](int a, const std::string& b) { return toText(a) + b; };
    for (bool partnerFirst : {false, true}) {
        Promise<int> a;
        Promise<std::string> b;
        auto both = a.future().combine(b.future(), text);
        if (partnerFirst) b.resolve("x");
        a.resolve(1);
        EXPECT_EQ(both.isCompleted(), partnerFirst);
        EXPECT_EQ(futures::success(2).combine(b.future(), text).isCompleted(), partnerFirst);
        // In the second round b is resolved already, and this call changes nothing.
        b.resolve("x");
        EXPECT_EQ(both.value(), "1x");
    }
    Promise<int> a;
    Promise<std::string> b;
    auto both = a.future().combine(b.future(), text);
    // A handler on the joined future, so that its failure counts as looked at.
    both.onFailure([](auto&) {});
    b.reject("no");
    // The partner's success comes too late to change the outcome.
    a.resolve(1);
    EXPECT_EQ(messageOf(both.exception()), "no");

    auto failed = futures::success(2).combine(b.future(), text);
    EXPECT_EQ(failed.exception(), both.exception());
    // Joining an immediate success with a failed future gives an immediate failure, and its
    // progress is 0.
    EXPECT_EQ(failed.progress(), 0);
    int calls = 0;
    // Joined with itself, the future is both partners at once, and the function must still run
    // just one time: 1 + 1 = 2.
    EXPECT_EQ(a.future().combine(a.future(), [&](int x, int y) { return ++calls, x + y; }).value(), 2);
    EXPECT_EQ(calls, 1);
}

TEST(Future, ImmediateOnesAnswerWithoutAPromise) {
    // Futures compare by identity and not by value, so this shows that the empty success is one
    // shared object.
    EXPECT_EQ(futures::success(), futures::success());
    EXPECT_FALSE(futures::success().value().has_value());
    EXPECT_EQ(futures::sTrue(), futures::sTrue());
    EXPECT_FALSE(futures::sFalse().value());

    auto good = futures::success(1);
    Promise<int> p;
    // Nothing needs to wait here, so the inner future itself is returned and not one that follows
    // it.
    EXPECT_EQ(good.flatmap([&](int) { return p.future(); }), p.future());
    int seen = 0;
    auto after = good.andThen([&](const Validation<int>& outcome) { seen = outcome.value(); });
    EXPECT_EQ(seen, 1);
    EXPECT_NE(after, good);

    auto bad = futures::failure<int>("no");
    // Throws if it is called, so the line with map also shows that a failure skips the function.
    auto never = [](int) -> int { throw Exception("called"); };
    EXPECT_EQ(bad.progress(), 0);
    EXPECT_EQ(bad.map(never).exception(), bad.exception());
    EXPECT_EQ(bad.combine(p.future(), [](int, int) { return 0; }).exception(), bad.exception());
    EXPECT_THROW(bad.value(), Exception);
}

TEST(Future, SeenAsABaseItsHandlersKeepTheirPlace) {
    Trace trace;
    Promise<Ptr<Cat>> p([] { return 0.5f; });
    auto cat = p.future();
    auto animal = cat.as<Ptr<Animal>>();
    auto any = animal.as<std::any>();
    EXPECT_EQ(any.progress(), 0.5f);
    // The views on the future are decided together with it, not one after another through
    // handlers.
    cat.onComplete([&](auto&) { EXPECT_TRUE(any.isSuccess()); });
    watch(trace, "animal 1", animal);
    watch(trace, "cat", cat);
    watch(trace, "any", any);
    watch(trace, "animal 2", animal);
    auto value = makePtr<Cat>();
    p.resolve(value);
    // The handlers stand in one common row, whichever type they were added through: first all
    // completions in the order of adding, then all successes.
    EXPECT_EQ(trace, (Trace{"animal 1.complete", "cat.complete", "any.complete", "animal 2.complete",
                            "animal 1.success", "cat.success", "any.success", "animal 2.success"}));
    EXPECT_EQ(animal.value(), value);
    EXPECT_EQ(std::any_cast<Ptr<Animal>>(any.value()), value);
    EXPECT_EQ(cat.as<Ptr<Animal>>().value(), value);
    EXPECT_EQ(futures::failure<Ptr<Cat>>("no").as<Ptr<Animal>>().progress(), 0);
}

TEST(Future, AJoinKeepsTheOrderOfTheListAndFailsWithTheFirstFailure) {
    LogCapture log;
    auto list = [](auto&... p) { return List<Future<int>>{p.future()...}; };
    {
        Promise<int> a, b, c([] { return 0.5f; });
        // The same future stands in the list twice, and its value must appear at both places.
        auto twice = futures::sequence(List<Future<int>>{c.future(), a.future(), c.future()});
        auto all = futures::sequence(list(a, b, c));
        // Two futures without progress and one at 0.5 make an average of 0.5 / 3.
        EXPECT_EQ(all.progress(), 0.5f / 3);
        c.resolve(3);
        a.resolve(1);
        EXPECT_EQ(all.progress(), 2.0f / 3);
        b.resolve(2);
        // The promises were completed in the order 3, 1, 2, but the values keep the order of the
        // list.
        EXPECT_EQ(all.value(), (List<int>{1, 2, 3}));
        EXPECT_EQ(twice.value(), (List<int>{3, 1, 3}));
    }
    {
        Promise<int> a, b, c;
        auto all = futures::sequence(list(a, b, c));
        all.onFailure([](auto&) {});
        c.reject("first");
        a.reject("second");
        EXPECT_EQ(messageOf(all.exception()), "first");

        Promise<int> pending;
        auto failed = futures::sequence(list(pending, c, a));
        // Two entries have failed already, and the first of them in the list gives the error, even
        // though a pending one stands before it.
        EXPECT_EQ(failed.exception(), c.future().exception());
        EXPECT_EQ(failed.progress(), 0);
        pending.reject("still unhandled");
        // The join had failed from the start and does not count as looking at pending, whose
        // failure is therefore reported. The single line also shows that the earlier rejections of
        // c and a were not.
        EXPECT_EQ(log.count(), 1);
    }
    // There is nothing to wait for, so an empty list succeeds at once.
    EXPECT_TRUE(futures::sequence(List<Future<int>>()).value().empty());
    EXPECT_EQ(futures::reduce(List<Future<int>>(), [](auto values) { return values.size(); }).value(), 0u);

    Promise<int> a, b;
    // Replaces the average: with a at 1 and b at 0 the progress is 0 and not 0.5.
    auto least = [](const std::vector<float>& all) { return *std::min_element(all.begin(), all.end()); };
    auto sum = futures::reduce(
        list(a, b), [](auto values) { return values[0] + values[1]; }, least);
    a.resolve(1);
    EXPECT_EQ(sum.progress(), 0);
    b.resolve(2);
    EXPECT_EQ(sum.value(), 3);
}

TEST(Future, AdaptersPassTheOutcomeOn) {
    LogCapture log;
    auto bad = futures::failure<int>("secret");
    // The very same future comes back, so the call can be put into a chain.
    EXPECT_EQ(futures::logFailureError(bad, "no tables", false), bad);
    futures::logFailureError(bad, "no sounds", true);
    futures::logFailureError(futures::success(1), "never", true);
    ASSERT_EQ(log.count(), 2);
    // Neither line holds the message of the failure itself. The last argument chooses whether the
    // line is logged as an exception.
    EXPECT_EQ(log.lines()[0].text, "no tables");
    EXPECT_EQ(log.lines()[1].level + log.lines()[1].text, "exceptionException: no sounds");

    int seen = 0;
    // The function returns nothing, so the future keeps its value.
    EXPECT_EQ(futures::map(futures::success(4), [&](int n) { seen = n; }).value(), 4);
    EXPECT_EQ(seen, 4);
    EXPECT_EQ(std::any_cast<int>(futures::asAny(futures::success(4)).value()), 4);
    auto worse = futures::recoverWith(bad, [](auto&) { return futures::failure<int>("worse"); });
    EXPECT_EQ(messageOf(worse.exception()), "worse");

    // Two sources: the progress of the later one, the outcome of the faster one.
    Promise<int> a([] { return 0.25f; }), b([] { return 0.5f; }), target;
    target.completeWith(a.future());
    target.completeWith(b.future());
    EXPECT_EQ(target.future().progress(), 0.5f);
    a.resolve(1);
    // The target has taken the 1 from a already, so this 2 is ignored.
    b.resolve(2);
    EXPECT_EQ(target.future().value(), 1);
}

TEST(Future, HandlersMayBeAddedFromManyThreadsWhileItCompletes) {
    Promise<int> p;
    std::atomic<int> calls = 0;
    std::vector<std::thread> threads;
    for (int t = 0; t < 4; ++t)
        threads.emplace_back([&, future = p.future()] {
            // Some handlers are added before, some during and some after the completion. Each must
            // run exactly once, by whichever thread, which is why the counter is atomic.
            for (int i = 0; i < 1000; ++i) future.onSuccess([&](int n) { calls += n; });
        });
    p.resolve(1);
    // Joined before the count is read, since the threads may still be adding handlers after
    // resolve has returned.
    for (auto& thread : threads) thread.join();
    EXPECT_EQ(calls, 4000);
}

TEST(FutureControl, OnlyTheLatestRequestIsAnswered) {
    LogCapture log;
    Trace trace;
    Promise<int> a, b, c, d;
    {
        FutureControl<int> control{&trace};
        EXPECT_TRUE(control.isCompleted());
        // Clearing is allowed without a request, too.
        control.clear();
        auto request = [&](const std::string& name, const Future<int>& future) {
            control.setFuture(
                future, [&trace, name](int) { trace.push_back(name); },
                [&trace, name](auto& error) { trace.push_back(name + " " + messageOf(error)); });
        };
        request("a", a.future());
        // Takes the place of the request before it, so the answer to a is dropped when it comes.
        request("b", b.future());
        EXPECT_FALSE(control.isCompleted());
        a.resolve(1);
        EXPECT_TRUE(trace.empty());
        b.resolve(1);
        EXPECT_TRUE(control.isCompleted());
        request("now", futures::success(1));
        request("failed", futures::failure<int>("no"));
        // An abort calls neither handler, and this holds for a derived exception too.
        request("aborted", futures::failure<int>(makeError(Worse())));
        EXPECT_EQ(trace, (Trace{"b", "now", "failed no"}));

        request("c", c.future());
        control.clear();
        EXPECT_TRUE(control.isCompleted());
        c.resolve(1);
        // The handler for the success may be missing; the request counts as open all the same.
        control.setFuture(d.future(), nullptr);
        EXPECT_FALSE(control.isCompleted());
        request("d", d.future());
    }
    d.resolve(1);  // its owner is gone
    // Still the three entries from above: the answer to c was cleared away, and that to d came
    // after the control was destroyed.
    EXPECT_EQ(trace.size(), 3u);
    EXPECT_EQ(log.count(), 0);
}
