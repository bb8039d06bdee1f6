using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Engine.Sound;

namespace ZARQ.Yard;

/// <summary>A pup that runs where it is sent, and is glad to be touched.</summary>
public sealed class YardPup : SceneComponent
{
    private static readonly int s_speed = Animator.Hash("Speed");

    private Animator _animator = null!;
    private PathAgent _agent = null!;

    private SoundSource _voice = null!;

    /// <summary>What it may say when it is touched.</summary>
    [Authored]
    private List<SoundClip> _lines = [];

    public void RunTo(Vector3 place) => _agent.SetDestination(place);

    public void Greet()
    {
        _animator.SetTrigger(SharedRandom.Value < 0.5f ? "Bark" : "Cheer");
        if (Alive(_voice) && _lines.Count > 0 && !_voice.IsPlaying)
        {
            _voice.Clip = _lines[SharedRandom.Range(0, _lines.Count)];
            _voice.Play();
        }
    }

    protected override void OnCreated()
    {
        _animator = GetComponent<Animator>()!;
        _agent = GetComponent<PathAgent>()!;
        _voice = GetComponent<SoundSource>();
    }

    protected override void OnFrame() => _animator.SetFloat(s_speed, _agent.Velocity.Length);
}
