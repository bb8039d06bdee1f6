using Engine.Objects;
using Roded.AgeGates;
using Roded.UI;

namespace Roded.Settings;

/// <summary>Does something once a grown-up has been asked for and has answered.</summary>
public class AgeGateButtonEffect : ZUIButtonEffect, ISettingsConfigurable
{
    [Authored]
    private string _ageGateFlowAction = "GO_TO_AGE_GATE";

    [Authored]
    private AgeGateChallengeType _challengeType;

    [Authored]
    private bool _showLeavingAgeGate = true;

    [Authored]
    private bool _useAgeGate = true;

    private SettingsConfiguration _configuration;

    [AliveOrNull]
    public virtual SettingsConfiguration Configuration
    {
        get => IfAlive(_configuration);
        set
        {
            if (Alive(value))
            {
                _configuration = value;
                _ageGateFlowAction = value.AgeGateFlowAction;
            }
        }
    }

    public bool UseAgeGate { get => _useAgeGate; set => _useAgeGate = value; }

    public string AgeGateFlowAction { get => _ageGateFlowAction; set => _ageGateFlowAction = value; }

    public AgeGateChallengeType ChallengeType => _challengeType;

    protected override void OnButtonReleased(IZUIButton button)
    {
        base.OnButtonReleased(button);
        if (!ArePreconditionsSatisfied())
        {
            return;
        }
        if (!_useAgeGate)
        {
            OnAgeGateSuccess();
            return;
        }
        var gate = new AgeGateBuilder { ChallengeType = _challengeType, ShowLeavingAgeGate = _showLeavingAgeGate };
        gate.Cancelled += OnAgeGateCancellation;
        gate.Failed += OnAgeGateFailure;
        gate.Succeeded += OnAgeGateSuccess;
        gate.ShowAgeGate();
    }

    protected override void OnConfigurationUpdated(RodedUIConfiguration configuration)
    {
        base.OnConfigurationUpdated(configuration);
        if (Alive(configuration) && configuration.ButtonEffectsSettings.TryGetValue(ConfigID, out var settings))
        {
            _ageGateFlowAction = string.IsNullOrEmpty(settings.FlowAction) ? _ageGateFlowAction : settings.FlowAction;
            settings.UseAgeGate(ref _useAgeGate);
        }
    }

    protected virtual bool ArePreconditionsSatisfied() => true;

    protected virtual void OnAgeGateCancellation()
    {
    }

    protected virtual void OnAgeGateFailure()
    {
    }

    protected virtual void OnAgeGateSuccess()
    {
    }
}
