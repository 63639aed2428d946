#include "core/platform/device_quality.h"

#include "core/analytics/analytics.h"
#include "core/util/logger.h"
#include "engine/platform/system.h"

namespace plum {

namespace {

void Report(const std::string& logLine, const std::string& crashLine) {
    Logger::Error(logLine);
    CrashReport::Log(crashLine);
}

void Report(const std::string& line) {
    Report(line, line);
}

} // namespace

void DeviceQualifyManager::OnCreate() {
    ComponentSingleton::OnCreate();
    DeviceService* device = FindService<DeviceService>();
    if (!IsInstance() || !device) {
        return;
    }

    const int memory = device->SystemMemorySize();
    const int graphics = device->GraphicsMemorySize();
    Report(fmt::format("systemMemorySize={}", memory), fmt::format("SystemMemorySize={}", memory));
    Report(fmt::format("graphicsMemorySize={}", graphics), fmt::format("GraphicsMemorySize={}", graphics));

    const DeviceLimits& limits = DeviceLimits::Instance();
    lowEndDevice = memory <= limits.lowEndRamMinimum && graphics <= limits.lowEndGpuMinimum;
    if (lowEndDevice) {
        CrashReport::Log("Low End Device");
    }

    device->lowMemory.Add(this, &DeviceQualifyManager::OnLowMemory);
    device->memoryUsageChanged.Add(this, &DeviceQualifyManager::OnMemoryUsageChanged);
}

void DeviceQualifyManager::OnLowMemory() {
    Report("On Low Memory");
}

void DeviceQualifyManager::OnMemoryUsageChanged(MemoryUsage usage) {
    Report("On Memory Usage Changed=" + EnumName(usage), "Memory Usage Changed " + EnumName(usage));

    lowMemory = usage == MemoryUsage::Critical;
    if (lowMemory) {
        CrashReport::Log("Destroy all ad loaded");
        ReleaseUnusedMemory();
        After(static_cast<float>(DeviceLimits::Instance().criticalResetFlagMinute),
              [this] { ResetLowMemory(); });
    }
}

void DeviceQualifyManager::ResetLowMemory() {
    ReleaseUnusedMemory();
    lowMemory = false;
    Report("Reset Low Memory Flag");
}

REGISTER_COMPONENT(DeviceQualifyManager);

} // namespace plum
