/*
 * Keeps one static snapshot of the pen, which every instance reports. The first constructor call
 * hooks Read into the pre-update phase; Read then takes the raw values from
 * PlayerActivity.Current, turns tilt and orientation into altitude and azimuth, and clears the
 * source. Tilt is worked out from the two angles whenever it is asked for.
 */
using System;
using System.Globalization;
using Engine.Frame;
using Engine.Numbers;
using Roded.FrameHooks;
using Roded.Hardware.Devices;
using Roded.Platforms.Plugins;

namespace Roded.Platforms.Android;

/// <summary>The pen as it was at the start of the frame. There is one for all.</summary>
public sealed class AndroidStylus : IStylus
{
    public const float HalfPI = 1.5707964f;
    public const float TwoPI = 6.2831855f;

    /// <summary>
    /// Keeps Read from being hooked twice: a second run in the same frame would find the values
    /// already cleared and set the snapshot to 0.
    /// </summary>
    private static bool s_isHooked;
    private static float s_altitudeAngle;
    private static float s_azimuthAngle;
    private static Vector2 s_position;
    private static float s_pressure;

    public AndroidStylus()
    {
        if (!s_isHooked)
        {
            s_isHooked = true;
            PlayerLoopHooks.AddSubsystem<PreUpdatePhase>(typeof(AndroidStylus), Read);
        }
    }

    public float AltitudeAngle => s_altitudeAngle;

    public float AzimuthAngle => s_azimuthAngle;

    public Vector2 Position => s_position;

    public float Pressure => s_pressure;

    public Vector2 Tilt => ToUnitCirclePoint(s_altitudeAngle, s_azimuthAngle);

    /// <summary>
    /// Projects the pen onto the screen as seen from above: upright gives length 0, lying flat
    /// gives 1. An altitude of pi/4 with an azimuth of pi/2 has length 0.5 and gives about (0,
    /// -0.5).
    /// </summary>
    public static Vector2 ToUnitCirclePoint(float altitude, float azimuth)
    {
        ThrowIfOutside(altitude, HalfPI, nameof(altitude));
        ThrowIfOutside(azimuth, TwoPI, nameof(azimuth));
        // Both angles at 0 are what a missing pen leaves behind; without this case it would count
        // as lying flat to the right, at (1, 0).
        if (Maths.Approximately(altitude, 0) && Maths.Approximately(azimuth, 0))
        {
            return default;
        }
        var length = Math.Clamp((altitude - HalfPI) / -HalfPI, 0, 1);
        return new Vector2(MathF.Cos(azimuth) * length, -MathF.Sin(azimuth) * length);
    }

    /// <summary>0 means that there is no pen, and stays 0.</summary>
    public static float ToAltitude(float tilt) => Maths.Approximately(tilt, 0) ? 0 : HalfPI - tilt;

    /// <summary>The system counts from the top, from minus pi to pi; an azimuth counts from the right. 0 stays 0 here too.</summary>
    public static float ToAzimuth(float orientation)
    {
        if (Maths.Approximately(orientation, 0))
        {
            return 0;
        }
        // Shifts the range to 0 to 2 pi, then adds the quarter turn between top and right. An
        // orientation of -pi/2, which is left, becomes pi/2 and then pi.
        var turned = Math.Clamp((orientation + MathF.PI) / TwoPI, 0, 1) * TwoPI;
        return Maths.Repeat(turned + HalfPI, TwoPI);
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{nameof(AndroidStylus)} ({nameof(AltitudeAngle)}={AltitudeAngle}, {nameof(AzimuthAngle)}={AzimuthAngle}, {nameof(Position)}={Position}, {nameof(Pressure)}={Pressure}, {nameof(Tilt)}={Tilt})");

    private static void Read()
    {
        // Before there is an activity, all values fall back to 0, which reads as no pen.
        var activity = PlayerActivity.Current;
        s_altitudeAngle = ToAltitude(activity?.mStylusTilt ?? 0);
        s_azimuthAngle = ToAzimuth(activity?.mStylusOrientation ?? 0);
        s_position = new Vector2(activity?.mStylusPositionX ?? 0, activity?.mStylusPositionY ?? 0);
        s_pressure = activity?.mStylusPressure ?? 0;
        // The activity writes tilt and orientation only while the pen leans, so without this an
        // upright pen would keep its last lean.
        activity?.resetStylus();
    }

    private static void ThrowIfOutside(float angle, float most, string name)
    {
        // Written as a negation so that NaN is refused too, since it fails both comparisons.
        if (!(angle >= 0 && angle <= most))
        {
            throw new ArgumentOutOfRangeException(name, angle, null);
        }
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Reset()
    {
        // Lets the next instance hook Read in again.
        s_isHooked = false;
        (s_altitudeAngle, s_azimuthAngle, s_position, s_pressure) = (0, 0, default, 0);
    }
}
