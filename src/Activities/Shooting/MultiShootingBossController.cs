using System;
using System.Globalization;
using Engine;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Several animals to shoot at, with the number of those that have had enough.</summary>
public class MultiShootingBossController : WorldObjectBaseController
{
    private const string PERCENT_SCORE = "percent_score";

    [Authored]
    protected ShootingBossController[] m_SubShootingBosses = [];

    [Authored]
    protected string m_SetupStateId = "SetupState";

    [Authored]
    protected string m_CleanUpStateId = "CleanUpState";

    [Authored]
    protected bool m_EndStateAfterEachBossKOd = true;

    [Authored]
    protected bool m_EndStateAfterAllBossesKOd;

    [Authored]
    protected bool m_SaveScoreInCleanup = true;

    /// <summary>Whether this object saves the score. Otherwise the next one does.</summary>
    [Authored]
    protected bool m_SaveToThisWorldObject = true;

    [Authored]
    protected WorldObject m_WorldObjectToSaveTo;

    protected int m_NumSubBossesDefeated;
    protected WorldObject m_SavingWorldObject;

    public bool AllSubBossesKOd => m_NumSubBossesDefeated >= m_SubShootingBosses.Length;

    public override void Dispose()
    {
        Listen(false);
        base.Dispose();
    }

    protected override void OnStateBegin(string state)
    {
        if (state == m_SetupStateId)
        {
            m_NumSubBossesDefeated = 0;
            m_SavingWorldObject = m_SaveToThisWorldObject ? _worldObject : m_WorldObjectToSaveTo;
            Listen(true);
        }
        else if (state == m_CleanUpStateId)
        {
            Listen(false);
            if (m_SaveScoreInCleanup)
            {
                SaveRuntimeScoreData();
            }
        }
    }

    protected virtual void SaveRuntimeScoreData()
    {
        if (IfAlive(m_SavingWorldObject)?.WorldObjectData is not { } data)
        {
            EngineLog.Error("Trying to save MultiShootingBossController score to WorldObject without WorldObjectData!");
            return;
        }
        data.SetCustomData(PERCENT_SCORE, MathF.Round((float)m_NumSubBossesDefeated / m_SubShootingBosses.Length * 100).ToString(CultureInfo.InvariantCulture));
    }

    private void Listen(bool listens)
    {
        foreach (var boss in m_SubShootingBosses)
        {
            if (Alive(boss))
            {
                boss.OnKOCallback -= OnSubBossDefeated;
                if (listens)
                {
                    boss.OnKOCallback += OnSubBossDefeated;
                }
            }
        }
    }

    private void OnSubBossDefeated(ShootingBossController defeated)
    {
        m_NumSubBossesDefeated++;
        foreach (var other in m_SubShootingBosses)
        {
            if (other != defeated)
            {
                IfAlive(other)?.OnOtherShootingBossDefeated(defeated);
            }
        }
        if (m_EndStateAfterEachBossKOd || m_EndStateAfterAllBossesKOd && AllSubBossesKOd)
        {
            _worldObject.ForceEndCurrentState();
        }
    }
}
