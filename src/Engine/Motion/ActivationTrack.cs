using Engine.Objects;

namespace Engine.Motion;

/// <summary>A while in which something is switched on.</summary>
public sealed class ActivationClip : TimelineClip;

/// <summary>Switches an object on within its clips and off between them. In the end it stays as it is.</summary>
public sealed class ActivationTrack : TimelineTrack<ActivationClip>
{
    protected internal override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new Switch(this);

    private sealed class Switch(ActivationTrack track) : TimelineBehaviour
    {
        protected internal override void OnFrame()
        {
            var isOn = false;
            foreach (var clip in track.Clips)
            {
                isOn |= clip.IsOnAt(Time, Duration);
            }
            GetBound<Transform>()?.SceneObject.SetActive(isOn);
        }
    }
}
