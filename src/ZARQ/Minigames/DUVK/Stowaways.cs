using System.Collections.Generic;
using System.Linq;
using Engine.Motion;
using Engine.Objects;
using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Utilities;

namespace ZARQ.Minigames.DUVK;

/// <summary>Whenever the boat has leapt, somebody more sits in it.</summary>
public sealed class Stowaways : BaseCharacterController
{
    private const float GrowSeconds = 0.45f;

    [Authored]
    private List<Transform> _stowaways = [];

    [Authored]
    private string _sound = "";

    public int Count => _stowaways.Count(static one => one.SceneObject.ActiveSelf);

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        _stowaways.ForEach(static one => one.SceneObject.SetActive(false));
        GameEventDispatcher.AddEventHandler<CollisionGameEvent>(OnCollision);
    }

    public override void Dispose()
    {
        base.Dispose();
        GameEventDispatcher.RemoveEventHandler<CollisionGameEvent>(OnCollision);
    }

    private void OnCollision(CollisionGameEvent collision)
    {
        if (collision is { IsJump: true, IsCollisionStart: false } && _stowaways.Find(static one => !one.SceneObject.ActiveSelf) is { } next)
        {
            next.SceneObject.SetActive(true);
            var size = next.LocalScale;
            next.LocalScale *= 0.1f;
            next.TweenScale(size, GrowSeconds).WithEase(Ease.OutBack);
            AudioManager.Existing?.PlaySFX(_sound);
        }
    }
}
