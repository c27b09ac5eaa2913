#pragma once

#include "controller/GuideController.h"
#include "controller/TargetGuideDianceController.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/OnMap.h"
#include "model/GlobalData.h"
#include "view/guide/GuideTips.h"
#include "view/guide/NewPlotView.h"

/** A new account, whose player does what he is told. */
class Tutorial : public OnMap
{
protected:
    bool beginsWithLogIn() const override { return true; }
    void begin() override
    {
        Server::beginsAs("new");
        Player::begin();
    }

    void SetUp() override
    {
        Player::SetUp();
        // The first battle has begun: from now on his own step counts.
        UserDefaults::shared()->setInt("IsGuideFrist" + GlobalData::shared()->playerInfo.uid, 1);
    }

    static GuideController* guide() { return GuideController::share(); }
    /** Or the one whose goal he works at. */
    static std::string step()
    {
        const std::string current = guide()->getCurGuideID();
        return current.empty() ? TargetGuideDianceController::getInstance()->m_guideId : current;
    }
    /** Touches what the guide points at, or the line that is spoken. All else only takes time. */
    void obey()
    {
        if (Node* target = guide()->m_targetNode)
            touch(target);
        else if (findIn<NewPlotView>(scene()) || findIn<GuideTips>(scene()))
            touch(Point(320, 700));
        else
            wait(5s);
        pass(1200ms);
    }

    /** Until a step other than this one is there. */
    void follow()
    {
        const std::string before = step();
        do
            obey();
        while (++m_touches < 300 && step() == before);
        ASSERT_NE(step(), before) << "the tutorial goes no further";
        m_steps += step() + ' ';
        picture("tutorial-" + std::to_string(++m_pictures) + '-' + step());
    }

    std::string m_steps;

private:
    int m_pictures = 9;
    int m_touches = 0;
};
