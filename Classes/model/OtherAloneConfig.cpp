/*
 * Reads single tuning rows from the database and converts them to numbers for the effects that use
 * them.
 */
#include "model/OtherAloneConfig.h"

#include "Ext/CCCommonUtils.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"

WaveFlagParam OtherAloneConfig::getWaveFlagParam()
{
    // Starts from the defaults of the struct, which remain for keys that the row lacks.
    WaveFlagParam wind;
    const ValueDict* row = rowOf("wave_flag_param");
    row->read("crest", wind.crest);
    row->read("wlength", wind.wlength);
    row->read("speed", wind.speed);
    row->read("paddingX", wind.paddingX);
    return wind;
}

std::unique_ptr<float[]> OtherAloneConfig::getGoldSoldierColorMatrix()
{
    constexpr size_t size = 16;
    const auto numbers =
        CCCommonUtils::splitString(rowOf("gold_soldier_color_matrix")->getText("colorMatris"), ",");
    // The caller gets a bare array without a length, so anything but exactly 16 numbers is
    // refused.
    if (numbers.size() != size)
        return nullptr;
    auto matrix = std::make_unique<float[]>(size);
    for (size_t i = 0; i < size; ++i)
        matrix[i] = static_cast<float>(realOf(numbers[i]));
    return matrix;
}
