using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.Screen;
using Roded.AgeGates.Telemetry;
using Roded.Downloads.Requests;

namespace Roded.AgeGates.Challenges;

/// <summary>Arranges the screen of a gate for its kind of question.</summary>
public interface IAgeGateChallengeUI
{
    AgeGateViewUi UI { get; set; }

    void DisableUI();

    void EnableUI();
}

/// <summary>A question with one right answer that can be written down.</summary>
public interface IAnswerableChallenge
{
    string Answer { get; }
}

/// <summary>
/// Makes up questions of one kind and judges the answers. The gate asks for a fresh one at the start and after each wrong answer;
/// the attempts are counted through all of them.
/// </summary>
public abstract class AgeGateChallenge : IAgeGateChallengeUI
{
    public const int DefaultMinAge = 0;
    public const int DefaultMaxAge = 114;

    /// <summary>A parameter that names the render layer on which the gate is to be seen.</summary>
    public const string ChangeToLayer = "ChangeToLayer";

    /// <summary>Leaves it to the gate how long a verdict stays.</summary>
    internal const float GateDelay = -1;

    private readonly DurationTracker _attemptTimer = new();
    private bool _isTimerRunning;

    /// <summary>Makes the first question before there is a screen: a <see cref="Reset"/> that needs one waits for the next.</summary>
    protected AgeGateChallenge(AgeGateViewUi ui)
    {
        Reset();
        UI = ui;
        _attemptTimer.Begin();
        _isTimerRunning = true;
    }

    public AgeGateViewUi UI { get; set; }

    public int AttemptsCount { get; protected set; }

    public int FailedAttemptsCount { get; private set; }

    /// <summary>After so many wrong answers the gate closes.</summary>
    public virtual int MaxRetryCount { get; set; } = 2;

    public string Prompt { get; protected set; }

    public string Title { get; protected set; } = "";

    public string TopTitle { get; protected set; }

    public string MiddleTitle { get; protected set; }

    /// <summary>Seconds that a verdict stays; -1 leaves it to the gate.</summary>
    public float MessageDisplayDelayDuration { get; protected set; } = GateDelay;

    public virtual bool EnableResetInputButton => false;

    public virtual bool EnableOkButton => false;

    /// <summary>Every key is an attempt, or the last one of it.</summary>
    public virtual bool ChallengeOnButtonPress => true;

    /// <summary>-1 for no limit.</summary>
    public virtual int MaxInputLength => -1;

    /// <summary>Moves an object and all below it to another render layer.</summary>
    public static void ChangeLayers(Transform transform, string layer)
    {
        var number = Layers.NumberOf(layer ?? "");
        if (number < 0)
        {
            EngineLog.Error($"\"{layer}\" can't be found at the correct position in your list of layers. Please add it at position 31.");
            return;
        }
        foreach (var part in transform.GetComponentsInChildren<Transform>(true))
        {
            part.SceneObject.Layer = number;
        }
        // A camera that sees nothing but that layer is there to show it.
        if (Camera.All.LastOrDefault(camera => camera.LayerMask == 1 << number) is { } view)
        {
            foreach (var canvas in transform.GetComponentsInChildren<Canvas>(true))
            {
                canvas.Camera = view;
            }
        }
    }

    public abstract void DisableUI();

    public abstract void EnableUI();

    /// <summary>May answer nothing while the input isn't complete.</summary>
    public virtual void Attempt(string input, Action<AgeGateChallengeResponse> onResponse)
    {
        AttemptsCount++;
        var response = AgeGateChallengeResponse.Success;
        if (!IsValidResponse(input))
        {
            FailedAttemptsCount++;
            response = FailedAttemptsCount < MaxRetryCount ? AgeGateChallengeResponse.Retry : AgeGateChallengeResponse.Fail;
        }
        SendAttemptTelemetry(response);
        onResponse?.Invoke(response);
    }

    public abstract void Reset();

    public abstract bool IsValidResponse(string input);

    protected static string GetText(string key) => AgeGateUtilities.GetLocalizedText(key, key);

    protected void ChangeLayers(Dictionary<string, object> parameters)
    {
        if (parameters?.TryGetValue(ChangeToLayer, out var layer) == true && Alive(UI))
        {
            ChangeLayers(UI.Transform, layer as string);
        }
    }

    protected static void SetActive(SceneObject thing, bool isActive)
    {
        if (Alive(thing))
        {
            thing.SetActive(isActive);
        }
    }

    protected static void SetActive(SceneComponent part, bool isActive) => SetActive(IfAlive(part)?.SceneObject, isActive);

    private void SendAttemptTelemetry(AgeGateChallengeResponse response)
    {
        if (_isTimerRunning)
        {
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.Duration, _attemptTimer.CurrentTimeElapsed().ToString("F0", CultureInfo.InvariantCulture));
        }
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.Attempts, AttemptsCount.ToString(CultureInfo.InvariantCulture));
        if (response != AgeGateChallengeResponse.Retry)
        {
            _attemptTimer.End();
            _isTimerRunning = false;
        }
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.AttemptResult, response == AgeGateChallengeResponse.Success ? "Succeed" : "Failed");
        AgeGateTelemetry.AttemptAgeGate();
    }
}
