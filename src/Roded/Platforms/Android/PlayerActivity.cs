using System;
using Engine.Device;
using Engine.Frame;
using Engine.Numbers;
using Roded.FrameHooks;
using Roded.Platforms.Android;

namespace Roded.Platforms.Plugins;

/// <summary>Stands for the system's activity, which knows of the pen, and of touches that are cancelled.</summary>
internal sealed class PlayerActivity
{
    public static PlayerActivity Current { get; private set; }

    public ActivityTouchEventProxy mTouchEventProxy;

    // Set from the window's pen in every frame, and cleared when they are read.
    public float mStylusTilt;
    public float mStylusOrientation;
    public float mStylusPositionX;
    public float mStylusPositionY;
    public float mStylusPressure;

    public void resetStylus()
        => (mStylusTilt, mStylusOrientation, mStylusPositionX, mStylusPositionY, mStylusPressure) = (0, 0, 0, 0, 0);

    private void Update()
    {
        for (var i = 0; i < Input.Touches.Count; i++)
        {
            if (Input.Touches[i].Phase == TouchPhase.Canceled)
            {
                mTouchEventProxy?.OnTouchCancelled();
            }
        }
        var x = MathF.Tan(Pen.Lean.X * Maths.RadiansPerDegree);
        var y = MathF.Tan(Pen.Lean.Y * Maths.RadiansPerDegree);
        if (x != 0 || y != 0)
        {
            mStylusTilt = MathF.Atan(MathF.Sqrt((x * x) + (y * y)));
            // Where its point points to, from the top of the screen: away from where it leans.
            mStylusOrientation = MathF.Atan2(-x, y);
        }
        (mStylusPositionX, mStylusPositionY, mStylusPressure) = (Pen.Position.X, Pen.Position.Y, Pen.Pressure);
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -99)]
    private static void Start()
    {
        Current = new PlayerActivity();
        PlayerLoopHooks.AddSubsystem<PreUpdatePhase>(typeof(PlayerActivity), Current.Update);
    }
}
