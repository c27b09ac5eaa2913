/*
 * Lets the actors of the guide battle play the timelines of their layouts by name. registerLoaders
 * ties class names to loaders and has to run before a layout that names these classes is read.
 * After that an actor's methods go through play, which finds the timelines in the actor's user
 * object and sets the handler for their end.
 */
#include "scene/battle/GuideActors.h"

#include "Ext/CCMathUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "engine/layout/AnimationManager.h"
#include "engine/layout/EngineLoaders.h"
#include "engine/layout/NodeLoaderLibrary.h"
#include "model/GlobalData.h"

namespace
{
constexpr const char* attack = "attack";

AnimationManager* timelinesOf(const Node* actor)
{
    // Null when the actor has no user object or one of another type, so callers check it.
    return dynamic_cast<AnimationManager*>(actor->getUserObject());
}

template <class Actor>
void registerLoader(const char* name)
{
    NodeLoaderLibrary::shared()->registerNodeLoader(name, LoaderOf<Actor, LayerLoader>::loader());
}
} // namespace

void GuideActor::registerLoaders()
{
    static bool isDone = false;
    if (isDone)
        return;
    isDone = true;
    registerLoader<GuideArrow>("GuideArrow");
    registerLoader<GuideSoldier>("GuideSoldier");
    registerLoader<GuideZombie>("GuideZombie");
    registerLoader<GuideDragon>("GuideDragon");
    registerLoader<GuideDragonBurn>("GuideDragonBurn");
}

void GuideActor::play(const char* timeline, Handler<> completed)
{
    AnimationManager* timelines = timelinesOf(this);
    // Without timelines nothing is played and the handler is not called.
    if (!timelines)
        return;
    timelines->setAnimationCompletedCallback(this, completed);
    timelines->runAnimationsForSequenceNamed(timeline);
}

void GuideActor::lengthenAttack()
{
    AnimationManager* timelines = timelinesOf(this);
    // Adds up to one second by lot, so an attack of 2 seconds ends up between 2 and 3.
    if (timelines && timelines->hasSequence(attack))
        timelines->setSequenceDuration(attack,
                                       timelines->getSequenceDuration(attack) + CCMathUtils::getRandom(0, 1));
}

GuideArrow* GuideArrow::create()
{
    return createWith<GuideArrow>(&GuideArrow::init);
}

void GuideArrow::shoot()
{
    play(GlobalData::shared()->getRand(1, 3) == 1 ? "arrow_1" : "arrow_2", &GuideArrow::shootCompleted);
}

void GuideArrow::shootCompleted()
{
    // This closes the circle: the end of one shot starts the next, with a new draw between the two
    // timelines.
    shoot();
}

GuideDragon* GuideDragon::create()
{
    return createWith<GuideDragon>(&GuideDragon::init);
}

void GuideDragon::fire()
{
    play("fire", &GuideDragon::fireCompleted);
}

GuideDragonBurn* GuideDragonBurn::create()
{
    return createWith<GuideDragonBurn>(&GuideDragonBurn::init);
}

void GuideDragonBurn::fire()
{
    play("fire", &GuideDragonBurn::fireCompleted);
}

GuideSoldier* GuideSoldier::create()
{
    return createWith<GuideSoldier>(&GuideSoldier::init);
}

void GuideSoldier::onEnter()
{
    Layer::onEnter();
    lengthenAttack();
}

GuideZombie* GuideZombie::create()
{
    return createWith<GuideZombie>(&GuideZombie::init);
}

void GuideZombie::onEnter()
{
    Layer::onEnter();
    lengthenAttack();
}

void GuideZombie::dead()
{
    play("dead", &GuideZombie::deadCompleted);
}

void GuideZombie::deadCompleted()
{
    setVisible(false);
}

bool GuideFire::init()
{
    Layer::init();
    // Not among the registered loaders: it reads its layout itself, being both the parent and the
    // owner.
    CCBLoadFile("GuideShow/GuideFire", this, this);
    return true;
}
