#pragma once

#include "engine/base/enum_names.h"
#include "services/callback.h"

#include <string>
#include <vector>

namespace plum {

NAMED_ENUM(MemoryUsage, Unknown, Low, Medium, High, Critical);

/// The phone that the game runs on. Threads are as callback.h says.
class DeviceService {
public:
    virtual ~DeviceService() = default;

    /// Megabytes.
    virtual int SystemMemorySize() const = 0;
    virtual int GraphicsMemorySize() const = 0;
    /// Dots an inch, or 0 if the phone does not know.
    virtual float ScreenDensity() const = 0;
    /// Played with a finger, not with a mouse.
    virtual bool IsMobilePlatform() const = 0;
    virtual std::string ModelName() const = 0;

    /// The name that the owner gave the device, if the system provides it.
    virtual std::string DeviceName() const { return ModelName(); }

    virtual std::string OperatingSystem() const = 0;
    /// The same on every run of this installation.
    virtual std::string UniqueIdentifier() const = 0;

    /// The package names of the installed applications; a desktop has none.
    virtual std::vector<std::string> InstalledPackages() const { return {}; }

    /// Hands a web or mail address to the application that shows it.
    virtual void OpenUrl(const std::string& url) = 0;
    virtual void Vibrate() = 0;

    /// Brings up a screen of the system's settings; false on a device that has none.
    virtual bool OpenSystemSettings(const std::string& /*screen*/) { return false; }

    ServiceEvent<> lowMemory;
    ServiceEvent<MemoryUsage> memoryUsageChanged;
};

} // namespace plum
