using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Engine.Sound;

namespace ZARQ.Yard;

/// <summary>Answers touches of the land, the sea and the sky: a ring pops up for a moment, and something is heard.</summary>
public sealed class YardMark : SceneComponent
{
    [Authored]
    private SoundSource _sound;

    [Authored]
    private SoundClip _land;

    [Authored]
    private SoundClip _sea;

    [Authored]
    private SoundClip _sky;

    [Authored]
    private float _seaLevel;

    public void Show(Vector3 place)
    {
        var isSea = place.Y < _seaLevel;
        if (isSea)
        {
            place.Y = _seaLevel;
        }
        else if (PathWorld.Nearest(place, 6, out var ground))
        {
            place = ground;
        }
        Tweens.Kill(Transform);
        Transform.Position = place + Vector3.Up * 0.05f;
        SceneObject.SetActive(true);
        Transform.LocalScale = Vector3.One * 0.2f;
        Transform.TweenScale(1, 0.35f).WithEase(Ease.OutBack).OnCompleted(() => Transform.TweenScale(0, 0.5f).WithDelay(0.4f));
        _sound.PlayOnce(isSea ? _sea : _land);
    }

    public void AnswerSky()
    {
        if (!SceneObject.ActiveSelf)
        {
            Transform.LocalScale = Vector3.Zero;
            SceneObject.SetActive(true);
        }
        if (!_sound.IsPlaying)
        {
            _sound.PlayOnce(_sky);
        }
    }
}
