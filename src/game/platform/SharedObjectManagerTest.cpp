#include "game/platform/SharedObjectManager.h"

#include "game/logging/SOSLog.h"
#include "testing/DeviceTest.h"

namespace {

using SharedObjectManagerTest = DeviceTest;

TEST_F(SharedObjectManagerTest, valuesPersistUntilCleaned)
{
    EXPECT_FALSE(SharedObjectManager::instance()->getSharedProperty("first", true).isSet());
    SharedObjectManager::instance()->setSharedProperty("first", true);
    SharedObjectManager::instance()->setSharedProperty("prompts", 2);
    start();
    EXPECT_EQ(SharedObjectManager::instance()->getSharedProperty("first"), Value(true));
    EXPECT_EQ(SharedObjectManager::instance()->getSharedProperty("prompts"), Value(2));
    SharedObjectManager::instance()->clean();
    start();
    EXPECT_TRUE(SharedObjectManager::instance()->getSharedProperty("prompts").isAbsent());
}

TEST_F(SharedObjectManagerTest, worksWithoutWritableStorage)
{
    device.dataFolder = "/dev/null/";
    EXPECT_EQ(SharedObjectManager::instance()->getSharedProperty("prompts", 5), Value(5));
    SharedObjectManager::instance()->setSharedProperty("prompts", 1);
    EXPECT_NE(
        SOSLog::logMessages().back().message.find("Error - no sharedObject present"), std::string::npos);
    SharedObjectManager::instance()->clean();
}

}
