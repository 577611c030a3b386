#pragma once
// A curve as a table of values, for those who ask thousands of times in a frame. Any thread may read it.
#include "runtime/curve.h"
#include "runtime/names.h"

namespace Tavik {

class PreSampledCurve {
public:
    // Samples the curve from its first key to its last one, at even steps. Throws ArgumentException for fewer
    // than two samples and for a curve without keys.
    void allocSample(const Curve& curve, int samplesCount) {
        if (samplesCount < 2) throw ArgumentOutOfRangeException("samplesCount");
        if (curve.empty()) throw ArgumentException("A curve without keys has no samples.");
        float first = curve.front().time, step = (curve.back().time - first) / float(samplesCount - 1);
        _sampledFrame.resize(samplesCount);
        for (int i = 0; i < samplesCount; ++i) _sampledFrame[i] = curve.evaluate(first + step * float(i));
    }

    // The value at a part of the whole curve, from 0 to 1. Throws while there are no samples.
    float evaluateLerp(float time) const {
        if (_sampledFrame.empty()) throw InvalidOperationException("The curve has not been sampled.");
        auto last = _sampledFrame.size() - 1;
        float at = (time > 0 ? std::min(time, 1.0f) : 0) * float(last);
        auto i = static_cast<std::size_t>(at);
        if (i >= last) return _sampledFrame.back();
        return runtime::lerp(_sampledFrame[i], _sampledFrame[i + 1], at - float(i));
    }

private:
    List<float> _sampledFrame;
};

}
