using System;
using System.Collections.Generic;
using Engine;
using Engine.Assets;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.Audio.Voiceovers;
using Roded.Pausing;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>
/// Shows the face of the pup or resident who speaks, so that a child who missed the words still knows who wants something.
/// The face appears when a line begins, nods along, and leaves with the end of the line. If a screen over the town has a
/// face of its own, only that one is shown.
/// </summary>
public sealed class SpeakerFace : SceneComponent
{
    private const string Folder = "Sprites/Faces/";

    // In units of the interface, for each second.
    private const float LiftSpeed = 900;

    // Seconds. A line that was stopped without a word to anybody is over as well.
    private const float LongestPause = 0.3f;

    // In the order in which they were created.
    private static readonly List<SpeakerFace> s_all = [];

    /// <summary>The bubble with the face in it.</summary>
    [Authored, Needed]
    private Transform _bubble;

    [Authored, Needed]
    private Image _face;

    /// <summary>So much higher it is while colours to paint with lie below.</summary>
    [Authored]
    private float _heightAboveInks = 136;

    private ManagedVoiceover _line;
    private float _talked;
    private float _isSilent;

    protected override void OnEnabled()
    {
        _bubble.LocalScale = Vector3.Zero;
        s_all.ForEach(static below => below.Go());
        s_all.Add(this);
        VoiceoverManager.VoiceoverStarted += OnStarted;
        VoiceoverManager.VoiceoverEnded += OnEnded;
        PauseManager.Paused += OnPaused;
        PauseManager.Resumed += OnResumed;
    }

    protected override void OnDisabled()
    {
        VoiceoverManager.VoiceoverStarted -= OnStarted;
        VoiceoverManager.VoiceoverEnded -= OnEnded;
        PauseManager.Paused -= OnPaused;
        PauseManager.Resumed -= OnResumed;
        s_all.Remove(this);
        _line = null;
    }

    protected override void OnFrame()
    {
        if (_line is { IsPlaying: true })
        {
            _isSilent = 0;
            _talked += Clock.UnscaledDelta;
            var height = Locator.Get<UIService>()?.IsUIShowing(eUIHandlerType.INK_TRAY) == true ? _heightAboveInks : 0;
            _bubble.LocalPosition = new Vector3(0, Maths.MoveTowards(_bubble.LocalPosition.Y, height, LiftSpeed * Clock.UnscaledDelta), 0);
            _face.Transform.LocalRotation = Quaternion.FromEuler(new Vector3(0, 0, 5 * MathF.Sin(_talked * 9)));
            _face.Transform.LocalScale = new Vector3(1, 1 + 0.05f * MathF.Abs(MathF.Sin(_talked * 14)), 1);
        }
        else if (_line is not null && !PauseManager.Instance.IsPaused && VoiceoverManager.Existing is { IsPaused: false } && (_isSilent += Clock.UnscaledDelta) > LongestPause)
        {
            OnEnded(_line);
        }
    }

    private void OnStarted(ManagedVoiceover line)
    {
        if (s_all[^1] == this && line.IsHeard && line.AudioSource.Clip.Artist is { Length: > 0 } speaker)
        {
            // "KESTAN" has the picture "KestanFace". It is painted when it is first needed, and no frame waits for that.
            Loading.LoadAsync<Sprite>($"{Folder}{speaker[0]}{speaker[1..].ToLowerInvariant()}Face").Completed += loaded => Show(line, loaded.Result);
        }
    }

    private void Show(ManagedVoiceover line, Sprite face)
    {
        if (!Alive(this) || !line.IsPlaying || !Alive(face))
        {
            return;
        }
        var isNew = _line is null || _face.Sprite != face;
        (_line, _face.Sprite) = (line, face);
        if (isNew)
        {
            _talked = 0;
            Come();
        }
    }

    private void OnEnded(ManagedVoiceover line)
    {
        if (ReferenceEquals(line, _line))
        {
            _line = null;
            Go();
        }
    }

    // After a pause the face comes back with the rest of the line.
    private void OnPaused() => Go();

    private void OnResumed()
    {
        if (_line is not null)
        {
            Come();
        }
    }

    private void Come() => Pop(1, 0.3f, Ease.OutBack);

    private void Go() => Pop(0, 0.2f, Ease.InBack);

    private void Pop(float size, float seconds, Ease ease)
    {
        Tweens.Kill(_bubble);
        _bubble.TweenScale(size, seconds).WithEase(ease);
    }
}
