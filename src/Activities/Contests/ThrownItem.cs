using System;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A thing in a hand that flies off along a timeline.</summary>
internal sealed class ThrownItem(TimelinePlayer flight)
{
    private Action m_Landed;

    public static void PutInto(SceneObject item, Transform hand)
    {
        if (Alive(item))
        {
            item.Transform.SetParent(hand, keepWorldPose: false);
            item.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
            item.SetActive(true);
        }
    }

    /// <summary>A mouth that is wide open doesn't stretch it for good.</summary>
    public static void TakeFrom(SceneObject item, Transform back)
    {
        if (Alive(item))
        {
            var size = item.Transform.LocalScale;
            item.Transform.SetParent(back);
            item.Transform.LocalScale = size;
        }
    }

    /// <param name="landed">Called once, when it has landed.</param>
    public void Throw(Action landed)
    {
        flight.Stopped -= Land;
        flight.Stop();
        m_Landed = landed;
        flight.Stopped += Land;
        flight.Play();
    }

    /// <summary>Stops the flight without calling back.</summary>
    public void Stop()
    {
        m_Landed = null;
        if (Alive(flight))
        {
            flight.Stopped -= Land;
            flight.Stop();
        }
    }

    private void Land(TimelinePlayer player)
    {
        flight.Stopped -= Land;
        m_Landed?.Invoke();
    }
}
