/*
 * Puts one particle batch at a random whole point of the window, so a 640 wide window gives x from
 * 0 to 639; without a batch the view stays unchanged.
 */
#include "view/popup/DailyActive/Fireworks.h"

#include "controller/ParticleController.h"
#include "engine/director/Director.h"
#include "view/shapes/Particles.h"

#include <cstdlib>

void addFirework(Node* view)
{
    ParticleBatchNode* batch = ParticleController::createParticleBatch();
    if (!batch)
        return;
    addParticles(batch, "Fireworks_", 4);
    const Size window = Director::shared()->getWinSize();
    const long x = lrand48() % static_cast<long>(window.width);
    const long y = lrand48() % static_cast<long>(window.height);
    view->addChild(batch);
    batch->setPosition(static_cast<float>(x), static_cast<float>(y));
}
