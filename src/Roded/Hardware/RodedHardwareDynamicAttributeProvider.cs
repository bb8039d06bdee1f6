/*
 * Gives the system's version as an attribute, cut to its first two parts, in a dictionary whose
 * keys ignore case.
 */
using System;
using System.Collections.Generic;
using Engine.Device;
using Roded.CrashReports;

namespace Roded.Hardware;

public sealed class RodedHardwareDynamicAttributeProvider : IRodedDynamicAttributeProvider
{
    public Dictionary<string, string> GetAttributes() => new(StringComparer.OrdinalIgnoreCase)
    {
        ["roded.hardware.kernel_version"] = DeviceFacts.SystemVersion.ToString(2),
    };
}
