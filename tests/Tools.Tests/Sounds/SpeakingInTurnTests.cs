/*
 * Plays 72 pairs of spoken lines in the running game and fails when two are heard at once or one
 * is cut off. The handlers of VoiceoverStarted and VoiceoverEnded keep the lines now sounding in
 * _heard and gather complaints in _fault, which the test reads after each pair. Whether the second
 * line is heard at all is left open. The events are static, so Dispose must take the handlers off,
 * or they would outlive the instance.
 */
using System;
using System.Collections.Generic;
using System.IO;
using Engine;
using Play;
using Roded.Audio.Voiceovers;
using Roded.Types;
using ZARQ.Worlds;

namespace Tools.Tests.Sounds;

/// <summary>Calls, gifts, jokes and hints as the game has them: what comes by itself waits until a line is over, or stays away.</summary>
[Collection("Engine")]
public sealed class SpeakingInTurnTests : IDisposable
{
    private const string Joke = "GARDEN_SNAIL_DORVO";
    private const string Hint = "ZONE_SAURVAL_EGG_FISHING_HINT_IDLE";

    private static readonly string[] s_byThemselves = ["KESTAN_CALL_DORVO_A", "XELTO_MISSION_LIVE_CALL", "SUPER_TREAT_PICKUP", "TREAT_REWARD_TUTORIAL_01", "PUP_TREAT_PROGRESS_80_A", "CHARACTER_MISSION_FLAG_HINT", "WAITING_GIFT_FIRST", Hint];

    private readonly string _folder = Directory.CreateTempSubdirectory("turns-").FullName;
    private readonly List<string> _heard = [];
    private string _fault = "";

    public SpeakingInTurnTests()
    {
        App.Start(new AppOptions { ContentRoot = ProjectContent.Folder, UserFolder = _folder, HasWindow = false, Assemblies = [typeof(TypeSafeEnum).Assembly, typeof(World).Assembly] });
        VoiceoverManager.VoiceoverStarted += OnStarted;
        VoiceoverManager.VoiceoverEnded += OnEnded;
    }

    public void Dispose()
    {
        VoiceoverManager.VoiceoverStarted -= OnStarted;
        VoiceoverManager.VoiceoverEnded -= OnEnded;
        App.End();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Calls_gifts_jokes_and_hints_never_talk_over_each_other()
    {
        // Nine first lines meet eight second ones, each of the eight also meeting itself. The joke
        // only comes first.
        foreach (var first in (string[])[Joke, .. s_byThemselves])
        {
            foreach (var second in s_byThemselves)
            {
                // The same words come again after a minute.
                Run(70, 1);
                Say(first);
                Run(30, 1 / 60f);
                // Half a second in, the first line must still be sounding, or the second would
                // have nothing to talk over.
                Assert.True(VOController.IsPlaying, $"{first} isn't heard");
                Say(second);
                // Ten seconds, in which both lines must come to their end, for _heard has to be
                // empty afterwards.
                Run(600, 1 / 60f);
                Assert.True(_fault.Length == 0, $"{first}, then {second}: {_fault}");
                Assert.Empty(_heard);
            }
        }
    }

    private static void Say(string line)
    {
        if (line == Hint)
        {
            VOController.TryPlayVOSFX(line);
        }
        else
        {
            VOController.PlayVoiceOver(line);
        }
    }

    /// <summary>
    /// Passes frames × seconds of game time: Run(70, 1) skips 70 seconds in coarse steps, while
    /// Run(30, 1 / 60f) plays half a second finely.
    /// </summary>
    private static void Run(int frames, float seconds)
    {
        for (var i = 0; i < frames; i++)
        {
            App.RunFrame(seconds);
        }
    }

    private void OnStarted(ManagedVoiceover line)
    {
        if (line.IsHeard)
        {
            // _heard is looked at before the line is added, so a line isn't reported beside
            // itself.
            _fault += _heard.Count > 0 ? $"{line.Resource.ResourceName} is heard beside {string.Join(", ", _heard)}. " : "";
            _heard.Add(line.Resource.ResourceName);
        }
    }

    private void OnEnded(ManagedVoiceover line)
    {
        // Remove gives false for a line that was never noted as heard, so such a line can end
        // early without a complaint.
        if (_heard.Remove(line.Resource.ResourceName) && line.PlaybackTime < line.PlaybackDuration)
        {
            _fault += $"{line.Resource.ResourceName} is cut off. ";
        }
    }
}
