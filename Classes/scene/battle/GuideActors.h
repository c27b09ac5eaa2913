#pragma once

#include "engine/layout/LayoutOwner.h"
#include "engine/node/Layer.h"

/**
 * Actors of the timeline battle. Each is the root of a layout of its own, whose timelines are what it can do.
 * Layouts know them by their class names.
 */
class GuideActor : public Layer, public LayoutOwner, public NodeLoadedListener
{
public:
    void onNodeLoaded(Node* /*node*/, NodeLoader* /*loader*/) override {}

    /** Makes them known to layouts, once. */
    static void registerLoaders();

protected:
    /** Then calls the handler, also after whatever follows. */
    void play(const char* timeline, Handler<> completed);
    /** Those that enter together attack out of step. */
    void lengthenAttack();
};

/** Shoots without end once it has begun. */
class GuideArrow : public GuideActor
{
public:
    static GuideArrow* create();
    void shoot();
    void shootCompleted();
};

class GuideDragon : public GuideActor
{
public:
    static GuideDragon* create();
    void fire();
    void fireCompleted() {}
};

class GuideDragonBurn : public GuideActor
{
public:
    static GuideDragonBurn* create();
    void fire();
    void fireCompleted() {}
};

class GuideSoldier : public GuideActor
{
public:
    static GuideSoldier* create();
    void onEnter() override;
};

/** Cannot be seen any more when it is dead. */
class GuideZombie : public GuideActor
{
public:
    static GuideZombie* create();
    void onEnter() override;
    void dead();
    void deadCompleted();
};

class GuideFire : public GuideActor
{
public:
    bool init() override;
};
