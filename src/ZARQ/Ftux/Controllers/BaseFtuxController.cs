using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Debugging;
using Roded.Saving;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.StateMachines;

namespace ZARQ.Ftux;

/// <summary>
/// Leads through one lesson, step by step, and saves the step. Content lists the steps in their order; each goes on to
/// the next one unless it names another.
/// </summary>
public class BaseFtuxController : MachineContext
{
    public const string FTUX_SERVICE_INITIALIZATION_KEY = "FTUX_SERVICE_KEY";

    [Authored]
    protected eFtuxType m_FtuxType;

    [Authored]
    protected string m_CurrentFtuxStepSaveKey = "";

    /// <summary>The step in which the lesson waits for a good moment to begin.</summary>
    [Authored]
    protected eFtuxStep m_PreFtuxStep;

    [Authored]
    protected eFtuxStep m_FirstFtuxStep;

    /// <summary>The last step: a player who has reached it has completed the lesson.</summary>
    [Authored]
    protected eFtuxStep m_CompletedFtuxStep;

    /// <summary>The steps at which a game that was closed can go on. The last step must be among them, or the lesson would never be over.</summary>
    [Authored]
    protected List<eFtuxStep> m_SavableFtuxSteps = [];

    /// <summary>How many gifts the first pup can win in this lesson.</summary>
    [Authored]
    protected int m_DorvoGifts = 3;

    /// <inheritdoc cref="m_DorvoGifts"/>
    [Authored]
    protected int m_LirraGifts = 1;

    protected eFtuxStep m_CurrentFtuxStep;
    protected bool m_HasLoadedData;
    protected CharacterService m_CharacterService;
    protected FtuxService m_FtuxService;

    private Action<BaseFtuxController> m_OnFtuxCompleted;

    public event Action<BaseFtuxController> OnFtuxCompleted { add => Handlers.AddOnce(ref m_OnFtuxCompleted, value); remove => m_OnFtuxCompleted -= value; }

    public eFtuxType FtuxType => m_FtuxType;

    [AliveOrNull]
    public CharacterService CharacterService => IfAlive(m_CharacterService);

    [AliveOrNull]
    public FtuxService FtuxService => IfAlive(m_FtuxService);

    public eFtuxStep CurrentFTUXStep
    {
        get
        {
            LoadData();
            return m_CurrentFtuxStep;
        }
    }

    public bool IsInPreFtux => m_PreFtuxStep != eFtuxStep.NONE && CurrentFTUXStep == m_PreFtuxStep;

    public bool IsFtuxDone => CurrentFTUXStep == m_CompletedFtuxStep;

    public bool IsFtuxInProgress => !IsInPreFtux && !IsFtuxDone;

    /// <summary>The step at which the lesson continues: the saved one, or the next after it at which it can continue.</summary>
    public eFtuxStep SavedCurrentFTUXStep
    {
        get
        {
            if (SaveManager.Existing is not { } saves)
            {
                return eFtuxStep.NONE;
            }
            var saved = saves.Load(m_CurrentFtuxStepSaveKey, (int)m_FirstFtuxStep);
            var next = m_CompletedFtuxStep;
            foreach (var step in m_SavableFtuxSteps)
            {
                if ((int)step >= saved && step < next)
                {
                    next = step;
                }
            }
            return next;
        }
    }

    public int DorvoGifts => m_DorvoGifts;

    public int LirraGifts => m_LirraGifts;

    [AliveOrNull]
    public FtuxState CurrentFtuxState => CurrentMachineState as FtuxState;

    /// <summary>Reads the saved step, the first time that it is called.</summary>
    public virtual void LoadData()
    {
        if (!m_HasLoadedData)
        {
            m_HasLoadedData = true;
            m_CurrentFtuxStep = SavedCurrentFTUXStep;
        }
    }

    public override void Initialize(Dictionary<string, object> initializationParameters)
    {
        base.Initialize(initializationParameters);
        LinkSteps();
        m_CharacterService = Locator.Get<CharacterService>();
        m_FtuxService = initializationParameters?.GetValueOrDefault(FTUX_SERVICE_INITIALIZATION_KEY) as FtuxService;
        UpdateInitialState();
        if (IsFtuxInProgress && FtuxService is { } service && service.CurrentFtuxController == this)
        {
            InitializeToFtuxMode();
        }
    }

    public override void StartContext()
    {
        if (IsFtuxDone)
        {
            return;
        }
        if (!Alive(m_InitialState))
        {
            Devorni.LogError($"{SceneObject.Name} has no step {m_CurrentFtuxStep}, and ends.", this);
            // The last step gives the town back.
            TrySetAsInitialStep(m_CompletedFtuxStep);
        }
        SendFtuxStartedEvent();
        StartFtuxMode();
        base.StartContext();
    }

    /// <summary>Saves the step before it begins.</summary>
    public override void SetState(MachineState state)
    {
        if (IfAlive(state) is FtuxState step)
        {
            SkipToStep(step.FtuxStep);
        }
        base.SetState(state);
    }

    public override void Dispose()
    {
        base.Dispose();
        (m_OnFtuxCompleted, m_CharacterService, m_FtuxService) = (null, null, null);
    }

    /// <summary>As if nobody had ever begun. Not while it goes on.</summary>
    public void ForgetStep()
    {
        SaveManager.Existing?.Remove(m_CurrentFtuxStepSaveKey);
        // The step may have been read already.
        m_HasLoadedData = false;
    }

    /// <summary>If one can go on there.</summary>
    public void TrySaveAsCurrentStep(eFtuxStep step)
    {
        if (m_SavableFtuxSteps.Contains(step))
        {
            SaveManager.Existing?.Save(m_CurrentFtuxStepSaveKey, (int)step, true);
        }
    }

    /// <summary>Counts as done from now on. Says whether it wasn't before.</summary>
    public virtual bool SkipFtux()
    {
        if (IsFtuxDone)
        {
            return false;
        }
        SkipToStep(m_CompletedFtuxStep);
        return true;
    }

    /// <summary>Counts as being at that step from now on. The state that runs goes on.</summary>
    public void SkipToStep(eFtuxStep step)
    {
        m_CurrentFtuxStep = step;
        TrySaveAsCurrentStep(step);
    }

    /// <summary>Begins there this time, without saving it.</summary>
    public void TrySetAsInitialStep(eFtuxStep step)
    {
        m_CurrentFtuxStep = step;
        UpdateInitialState();
    }

    public void UpdateInitialState() => m_InitialState = GetState(m_CurrentFtuxStep.ToString()) as MachineState;

    /// <summary>The last step says so itself.</summary>
    public void TryCompleteFtux()
    {
        if (IsFtuxDone)
        {
            Guard.Raise(m_OnFtuxCompleted, this);
        }
    }

    protected virtual void SendFtuxStartedEvent()
    {
    }

    /// <summary>Gets the town ready, before anybody sees it.</summary>
    protected virtual void InitializeToFtuxMode()
    {
    }

    protected virtual void StartFtuxMode()
    {
    }

    private void LinkSteps()
    {
        var steps = m_States.OfType<FtuxState>().ToArray();
        for (var i = 0; i + 1 < steps.Length; i++)
        {
            steps[i].GoOnWith(steps[i + 1]);
        }
    }
}
