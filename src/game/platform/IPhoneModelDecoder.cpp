#include "game/platform/IPhoneModelDecoder.h"

namespace {

struct Model {
    std::string_view code, name;
};

// isIPhoneX() finds the models with a notch by "iPhone X" in their name, so no other name may contain it.
constexpr std::array models{
    Model{"iPhone1,1", "iPhone"},
    Model{"iPhone1,2", "iPhone 3G"},
    Model{"iPhone2,1", "iPhone 3GS"},
    Model{"iPhone3,1", "iPhone 4 (GSM)"},
    Model{"iPhone3,3", "iPhone 4 (CDMA)"},
    Model{"iPhone4,1", "iPhone 4S"},
    Model{"iPhone5,1", "iPhone 5 (A1428)"},
    Model{"iPhone5,2", "iPhone 5 (A1429)"},
    Model{"iPhone5,3", "iPhone 5c (A1456/A1532)"},
    Model{"iPhone5,4", "iPhone 5c (A1507/A1516/A1529)"},
    Model{"iPhone6,1", "iPhone 5s (A1433/A1453)"},
    Model{"iPhone6,2", "iPhone 5s (A1457/A1518/A1530)"},
    Model{"iPhone7,1", "iPhone 6 Plus"},
    Model{"iPhone7,2", "iPhone 6"},
    Model{"iPhone8,1", "iPhone 6s"},
    Model{"iPhone8,2", "iPhone 6s Plus"},
    Model{"iPhone8,4", "iPhone SE"},
    Model{"iPhone9,1", "iPhone 7 (A1660/A1779/A1780)"},
    Model{"iPhone9,2", "iPhone 7 Plus (A1661/A1785/A1786)"},
    Model{"iPhone9,3", "iPhone 7 (A1778)"},
    Model{"iPhone9,4", "iPhone 7 Plus (A1784)"},
    Model{"iPhone10,1", "iPhone 8"},
    Model{"iPhone10,2", "iPhone 8 Plus"},
    Model{"iPhone10,3", "iPhone 8"},
    Model{"iPhone10,4", "iPhone 8 Plus"},
    Model{"iPhone10,5", "iPhone X"},
    Model{"iPhone10,6", "iPhone X"},
    Model{"iPhone11,2", "iPhone XS"},
    Model{"iPhone11,4", "iPhone XS Max"},
    Model{"iPhone11,6", "iPhone XS Max China"},
    Model{"iPhone11,8", "iPhone XR"},
    Model{"iPad1,1", "iPad"},
    Model{"iPad2,1", "iPad 2 (Wi-Fi)"},
    Model{"iPad2,2", "iPad 2 (GSM)"},
    Model{"iPad2,3", "iPad 2 (CDMA)"},
    Model{"iPad2,4", "iPad 2 (Wi-Fi, 2012)"},
    Model{"iPad2,5", "iPad mini (Wi-Fi)"},
    Model{"iPad2,6", "iPad mini (A1454)"},
    Model{"iPad2,7", "iPad mini (A1455)"},
    Model{"iPad3,1", "iPad (3rd gen, Wi-Fi)"},
    Model{"iPad3,2", "iPad (3rd gen, A1403)"},
    Model{"iPad3,3", "iPad (3rd gen, A1430)"},
    Model{"iPad3,4", "iPad (4th gen, Wi-Fi)"},
    Model{"iPad3,5", "iPad (4th gen, A1459)"},
    Model{"iPad3,6", "iPad (4th gen, A1460)"},
    Model{"iPad4,1", "iPad Air (Wi-Fi)"},
    Model{"iPad4,2", "iPad Air (A1475)"},
    Model{"iPad4,3", "iPad Air (A1476)"},
    Model{"iPad4,4", "iPad mini 2 (Wi-Fi)"},
    Model{"iPad4,5", "iPad mini 2 (A1490)"},
    Model{"iPad4,6", "iPad mini 2 (A1491)"},
    Model{"iPad4,7", "iPad mini 3 (Wi-Fi)"},
    Model{"iPad4,8", "iPad mini 3 (A1600)"},
    Model{"iPad4,9", "iPad mini 3 (A1601)"},
    Model{"iPad5,1", "iPad mini 4 (Wi-Fi)"},
    Model{"iPad5,2", "iPad mini 4 (Wi-Fi + Cellular)"},
    Model{"iPad5,3", "iPad Air 2 (Wi-Fi)"},
    Model{"iPad5,4", "iPad Air 2 (Wi-Fi + Cellular)"},
    Model{"iPad6,3", "iPad Pro (9.7 inch, Wi-Fi)"},
    Model{"iPad6,4", "iPad Pro (9.7 inch, Wi-Fi + Cellular)"},
    Model{"iPad6,7", "iPad Pro (12.9 inch, Wi-Fi)"},
    Model{"iPad6,8", "iPad Pro (12.9 inch, Wi-Fi + Cellular)"},
    Model{"iPad6,11", "iPad (5th gen, Wi-Fi)"},
    Model{"iPad6,12", "iPad (5th gen, Wi-Fi + Cellular)"},
    Model{"iPad7,1", "iPad Pro (12.9 inch, 2nd gen, Wi-Fi)"},
    Model{"iPad7,2", "iPad Pro (12.9 inch, 2nd gen, Wi-Fi + Cellular)"},
    Model{"iPad7,3", "iPad Pro (10.5 inch, Wi-Fi)"},
    Model{"iPad7,4", "iPad Pro (10.5 inch, Wi-Fi + Cellular)"},
    Model{"iPod1,1", "iPod touch"},
    Model{"iPod2,1", "iPod touch (2nd gen)"},
    Model{"iPod3,1", "iPod touch (3rd gen)"},
    Model{"iPod4,1", "iPod touch (4th gen)"},
    Model{"iPod5,1", "iPod touch (5th gen)"},
    Model{"iPod7,1", "iPod touch (6th gen)"},
};

constexpr std::array<std::string_view, 8> forced480Models{
    "iPad1,1", "iPad2,1", "iPad2,2", "iPad2,3", "iPad2,4", "iPad2,5", "iPad2,6", "iPad2,7"};

constexpr std::array<std::string_view, 6> alsoWithoutFilters{
    "iPad3,1", "iPad3,2", "iPad3,3", "iPad3,4", "iPad3,5", "iPad3,6"};

bool contains(std::span<const std::string_view> list, std::string_view code)
{
    return std::ranges::find(list, code) != list.end();
}

}

std::string IPhoneModelDecoder::decode(const std::string& modelString)
{
    const auto found = std::ranges::find(models, modelString, &Model::code);
    return found == models.end() ? modelString : std::string(found->name);
}

bool IPhoneModelDecoder::isIPhoneX(std::string_view modelString)
{
    std::string name(modelString);
    std::ranges::transform(
        name, name.begin(), [](unsigned char character) { return std::tolower(character); });
    return name.find("iphone x") != std::string::npos;
}

bool IPhoneModelDecoder::needToForce480(std::string_view modelString)
{
    return contains(forced480Models, modelString);
}

bool IPhoneModelDecoder::needToDisableFilters(std::string_view modelString)
{
    return needToForce480(modelString) || contains(alsoWithoutFilters, modelString);
}
