/*
 * Sorts the screen into a few shapes by width divided by height. PlayerAspect picks the folder of
 * fitting pictures, and GetAspectRatio gives the label for telemetry. Both rest on Aspect, which
 * is worked out anew at each call.
 */
using System;
using System.Collections.Generic;
using Engine.Device;
using Roded.Hardware;
using Roded.Hardware.Devices;
using Roded.RodedNetwork.Extensions;
using Roded.Services;

namespace Roded.RodedNetwork.Hub;

/// <summary>Kinds of screens by their shape. The names are those of the folders with the fitting pictures.</summary>
public enum ePlayerAspect
{
    None = 0,
    _4x3 = 1,
    _2x1 = 2,
    _16x9 = 3,
    _3x4 = 4,
    _1x2 = 5,
    _9x16 = 6,
}

public static class RodedNetworkHardwareSettings
{
    /// <summary>
    /// Keys are ratios cut to two decimals, with the longer side first: 1080 by 1920 is turned to
    /// 1.777, cut to 1.77 and found as 16:9.
    /// </summary>
    private static readonly Dictionary<float, string> s_aspectRatios = new()
    {
        [2.11f] = "19:9",
        [2] = "2:1",
        [1.77f] = "16:9",
        [1.72f] = "160:93",
        [1.6f] = "16:10",
        [1.33f] = "4:3",
        [0.56f] = "75:133",
    };

    public static bool IsPortrait => Aspect < 1;

    /// <summary>
    /// The first match wins, so the order counts: 1.6 falls through to _4x3, and 0.5625 is below 1
    /// / 1.77 and gives _9x16.
    /// </summary>
    public static ePlayerAspect PlayerAspect => Aspect switch
    {
        >= 2 => ePlayerAspect._2x1,
        >= 1.77f => ePlayerAspect._16x9,
        >= 1 => ePlayerAspect._4x3,
        <= 1 / 2f => ePlayerAspect._1x2,
        <= 1 / 1.77f => ePlayerAspect._9x16,
        _ => ePlayerAspect._3x4,
    };

    private static float Aspect => CoreServices.Get<IHardwareService>()?.GetDevice<IDisplay>()?.ContentAspectRatio ?? (float)Window.Width / Window.Height;

    /// <summary>The name of the shape in telemetry.</summary>
    public static string GetAspectRatio()
        => s_aspectRatios.GetValueOrDefault(MathExtensions.TruncateTwoDecimalsNoRounding(Math.Max(Aspect, 1 / Aspect)), "Others");
}
