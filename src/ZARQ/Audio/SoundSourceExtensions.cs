using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;

namespace ZARQ.Audio;

internal static class SoundSourceExtensions
{
    /// <summary>Whether the source is playing, or is paused in the middle of its clip.</summary>
    public static bool IsPlayingOrPaused(this SoundSource source) => Alive(source.Clip) && (source.IsPlaying || source.TimeSamples > 0);

    public static void Apply(this SoundSource source, ZARQAudioManager.AudioSourceData settings)
    {
        (source.IsLooping, source.Volume, source.SpatialBlend) = (settings.m_IsLooping, settings.m_Volume, settings.m_SpatialBlend);
        (source.Rolloff, source.MinDistance, source.MaxDistance) = (settings.m_VolumeRolloffMode, settings.m_MinDistance, settings.m_MaxDistance);
        source.Spread = settings.m_Spread;
    }

    /// <summary>At its place, and as large as it.</summary>
    public static void PutUnder(this Transform transform, Transform parent)
    {
        transform.SetParent(parent, keepWorldPose: false);
        transform.LocalPosition = Vector3.Zero;
        transform.LocalRotation = Quaternion.Identity;
        transform.LocalScale = Vector3.One;
    }
}
