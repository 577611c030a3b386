#pragma once
// The base of the projectiles that move. It keeps track of the pivot, who has shot it, and of the way flown;
// each kind says how it goes on. They keep moving while they wait for their pool.
#include "battle/projectiles/projectile.h"

namespace runtime {
class Trail;
}

namespace Tavik {

class ProjectileMove : public Projectile {
public:
    float speed = 1;  // a shot of a skill replaces it
    void fields(FieldList& f);

    using Projectile::setParameters;
    void setParameters(const ProjectileParam& param) override;
    void clear() override;
    void onCreated() override;
    void onFrame() override;

protected:
    virtual void moveTowardsTarget_Update() = 0;
    bool hasReachedTravelDistance() const {
        return _maxTravelDistance > 0 && _maxTravelDistance < _travelDistance;
    }

    float _maxTravelDistance = 0;
    TransformationSpace _space{};
    Ptr<TransformHolder2D> _pivot;  // none once it has begun another life
    Vec2 _lastPivotPos;             // in World space, where it was at the shot

private:
    void followPivot();

    float _travelDistance = 0;
    int _initialPivotGeneration = 0;
    std::vector<Ref<runtime::Trail>> _trails;
    std::vector<Ref<ParticleSystem>> _particleSystems;
};

}
