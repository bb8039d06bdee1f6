using System.Collections.Generic;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Clean! She shows how glad she is, and makes room for the next one.</summary>
public sealed class GRIQWhalePayoffState : GRIQGameplayInnerState
{
    private const string JumpSound = "ZARQ_GRIQ_POWhaleJump";
    private const string CleanSound = "ZARQ_GRIQ_WhaleClean";
    private const string Praise = "KESTAN_REACTIONS_PRAISE_RANDOM";

    /// <summary>One timeline for each of the whale's ways to celebrate.</summary>
    [Authored]
    private List<TimelinePlayer> m_CelebrateTimelines = [];

    public override void OnBegin()
    {
        base.OnBegin();
        if (Game.WhaleSpawnController.CurrentWhale is not { } whale)
        {
            OnEnd();
            return;
        }
        whale.Unblink();
        whale.StopBobbling(null);
        var index = m_CelebrateTimelines.Count > 0 ? SharedRandom.Range(0, m_CelebrateTimelines.Count) : 0;
        if (index < 4)
        {
            AudioManager.Existing?.PlaySFX(index == 1 ? JumpSound : CleanSound);
        }
        if (index < m_CelebrateTimelines.Count)
        {
            m_CelebrateTimelines[index].Play(m_CelebrateTimelines[index].Asset);
        }
        whale.PlayPayoffAnim(index, () => Game.WhaleSpawnController.HideWhale(OnEnd));
        VOController.PlayVoiceOver(Praise);
    }
}
