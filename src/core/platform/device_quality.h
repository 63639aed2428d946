#pragma once

#include "core/singleton.h"
#include "services/device.h"

namespace plum {

/// The remote values by which a device is judged. The ad configuration reads its keys into these.
struct DeviceLimits : Singleton<DeviceLimits> {
    /// Megabytes.
    int lowEndRamMinimum = 200;
    int lowEndGpuMinimum = 200;
    /// Seconds, despite its name.
    int criticalResetFlagMinute = 10;
};

/// Decides once whether the device is too weak for ads, and watches its memory.
class DeviceQualifyManager : public ComponentSingleton<DeviceQualifyManager> {
public:
    bool IsLowEndDevice() const { return lowEndDevice; }

    bool IsDeviceNotQualify() const { return lowEndDevice; }

    /// Memory use has been critical within the last `criticalResetFlagMinute` seconds.
    bool IsLowMemory() const { return lowMemory; }

private:
    void OnCreate() override;
    void OnLowMemory();
    void OnMemoryUsageChanged(MemoryUsage usage);
    void ResetLowMemory();

    bool lowEndDevice = false;
    bool lowMemory = false;
};

} // namespace plum
