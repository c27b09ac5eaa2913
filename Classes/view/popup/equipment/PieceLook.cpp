/*
 * Puts a piece of equipment on screen: the names and values of its properties, its level, its
 * picture on a coloured ground and the sparkle of crystal gear. The functions keep no state and
 * write into labels and nodes that the caller owns. As showProperties passes over labels without a
 * property, a caller that shows another piece in the same labels calls clearProperties first.
 */
#include "view/popup/equipment/PieceLook.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "view/shapes/QualityGround.h"

static std::string valueOf(const EquipmentInfo& piece, int property)
{
    // Gives an empty text if the property has no number or its name is empty. The property has to
    // be in showMap, as at() throws otherwise; showProperties asks only after it has found it
    // there.
    const auto value = piece.numMap.find(property);
    if (value == piece.numMap.end() || piece.showMap.at(property).empty())
        return {};
    return std::string("+") + CC_ITOA_MONEY(value->second) + "%";
}

void showProperties(const EquipmentInfo& piece, const PropertyLabels& names, const PropertyLabels& values)
{
    constexpr Color3B rolledColour{0, 255, 255};
    const int count = static_cast<int>(names.size());
    for (int property = 1; property <= count; ++property)
    {
        // Properties count from 1, the labels from 0.
        const Bound<CCLabelQJ>& name = names[property - 1];
        const Bound<CCLabelQJ>& value = values[property - 1];
        if (const auto shown = piece.showMap.find(property); shown != piece.showMap.end())
        {
            name->setString(localText(shown->second));
            value->setString(valueOf(piece, property));
        }
        // Each piece of crystal gear has properties of its own between those of its kind.
        if (piece.site == EquipmentInfo::crystalSite && property % 2 == 0)
        {
            name->setColor(rolledColour);
            value->setColor(rolledColour);
        }
    }
}

// Only the texts go; a colour given by showProperties stays.
void clearProperties(const PropertyLabels& names, const PropertyLabels& values)
{
    for (const PropertyLabels* labels : {&names, &values})
        for (const Bound<CCLabelQJ>& label : *labels)
            label->setString("");
}

std::string levelOf(const EquipmentInfo& piece)
{
    return localText("102203") + " " + std::to_string(piece.level);
}

void addPiece(Node* holder, const EquipmentInfo& piece, int groundSize, int pictureSize)
{
    addOnGround(holder, piece.color, groundSize,
                CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(piece.id)), true,
                                           CCLoadSpriteType::equipment),
                pictureSize);
}

void showCrystalSparkle(Node* holder, int quality, float scale)
{
    static constexpr int setOfQuality[] = {1, 3, 1, 4, 5, 2};
    constexpr int particlesOfSet = 5;
    // Quality 4 takes set 5, thus "Cristal_5_1" to "Cristal_5_5". A quality outside 0 to 5 would
    // read beyond the table and takes set 1 instead.
    const int set = quality >= 0 && quality <= 5 ? setOfQuality[quality] : 1;
    // Removes whatever the holder has, so a second call replaces the sparkle and the holder should
    // have no other children.
    holder->removeAllChildren();
    for (int number = 1; number <= particlesOfSet; ++number)
        if (Node* sparkle =
                ParticleController::createParticle(CCCommonUtils::format("Cristal_%d_%d", set, number)))
        {
            sparkle->setScale(scale);
            holder->addChild(sparkle);
        }
}

SpriteBatch* addTileBatch(Node* parent, const std::string& frame)
{
    SpriteBatch* batch = SpriteBatch::createWithTexture(CCLoadSprite::loadResource(frame)->getTexture());
    parent->addChild(batch);
    return batch;
}
