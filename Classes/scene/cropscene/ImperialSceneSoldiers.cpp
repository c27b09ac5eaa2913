#include "Ext/CCBatchNode.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/ShaderUtils.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/Texture.h"
#include "model/OtherAloneConfig.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/Person.h"

// The soldiers that are seen in the city.

void ImperialScene::addPatrols(float /*unused*/)
{
    if (!m_mcNode3)
        return;
    const auto send = [this](int dx, int dy, const Point& way, float seconds)
    {
        const Point start = m_mcNode3->getPosition() + Point(static_cast<float>(dx), static_cast<float>(dy));
        if (Person* soldier =
                Person::create(static_cast<int>(start.x), static_cast<int>(start.y), m_buildBatchNode,
                               m_mcNode3->getZOrder() * 1000, {way, way * -1}, seconds, 0, Person::soldier))
            m_patrolPersons.emplace_back(soldier);
    };
    for (int row = 0; row < 6; ++row)
    {
        for (int column = 0; column < 2; ++column)
            send(-5 - column * 30 + row * 30, -65 - column * 15 - row * 15, {-200, 116}, 15);
    }
    send(0, 0, {120, 90}, 10);
}

void ImperialScene::removePatrols()
{
    for (Person* person : m_patrolPersons)
        person->onPersonDelete();
    m_patrolPersons.clear();
}

/** A boost turns them to gold for as long as it lasts. */
void ImperialScene::setBuffEff101(RefObject* /*unused*/)
{
    if (!m_soldierBatchNode)
        return;
    setSoldierIsGolden(CCCommonUtils::hasSpeedEffect(101));
    const auto golden = getSoldierIsGolden() ? OtherAloneConfig::getGoldSoldierColorMatrix() : nullptr;
    float plain[] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    Texture* sheet = m_soldierBatchNode->getTexture();
    ShaderUtils::applyShaderProgram(
        m_soldierBatchNode, ShaderUtils::getColorMatrixShaderGLProgram(golden ? golden.get() : plain,
                                                                       sheet && sheet->getAlphaTexture()));
}
