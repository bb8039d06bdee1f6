using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;
using Roded.AgeGates;
using Roded.AgeGates.Challenges;
using Roded.Flow;
using Roded.Legal;
using Roded.Ratings.Distribution;
using Roded.Saving;
using Roded.UI;
using Roded.UI.Views;

namespace ZARQ.Debugging;

/// <summary>For developers: opens all gates and screens for grown-ups, and shows the result of the last gate.</summary>
public sealed class ParentsPageView : ZUIView
{
    private const string ThisPage = "GO_TO_PARENTS_PAGE";

    /// <summary>Switched off; its copies are shown.</summary>
    [Authored, Needed]
    private ZUIButton m_Template;

    [Authored, Needed]
    private ZUIText m_Result;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var type in Enum.GetValues<AgeGateChallengeType>())
        {
            if (type is not (AgeGateChallengeType.Default or AgeGateChallengeType.CustomMixedAudienceGate))
            {
                Add(type.ToString(), () => ShowGate(type, new AgeGateBuilder().FlowAction));
            }
        }
        Add("AgeScreen", () => ShowGate(AgeGateChallengeType.CustomMixedAudienceGate, "GO_TO_MIXED_AUDIENCE_AGE_GATE"));
        Add("SpaceSequence", () => ShowGate(AgeGateChallengeType.Sequence, "GO_TO_SEQUENCE_SPACE_GATE"));
        Add("SpaceMultiplication", () => ShowGate(AgeGateChallengeType.Multiplication, "GO_TO_MULTIPLICATION_SPACE_GATE"));
        Add("SpaceBirthYear", () => ShowGate(AgeGateChallengeType.BirthYear, "GO_TO_BIRTH_YEAR_SPACE_GATE"));
        Add("SpaceYearsOld", () => ShowGate(AgeGateChallengeType.BirthYear, "GO_TO_YEARS_OLD_SPACE_GATE"));
        Add("Notice", () => ShowNotice("""{ "Enabled": true, "UseNewPopup": true, "UseAgeGate": false"""));
        Add("GuardedNotice", () => ShowNotice("""{ "Enabled": true, "UseNewPopup": true"""));
        Add("PlainNotice", () => ShowNotice("""{ "Enabled": true, "MessageKey": "LEGAL_POPUP_MESSAGE", "TitleKey": "SETTINGS_TITLE_LABEL", "ShowCloseButton": true"""));
        Add("Rating", AppDistributionPlatform.ShowPrompt);
        Add("Settings", static () => FlowManager.Instance.TriggerAction("GO_TO_SETTINGS"));
    }

    // Shows the notice with other rules than the configured ones.
    private static void ShowNotice(string rules)
    {
        if (LegalRequirementsManager.Configuration is not { } notice || SaveManager.Instance is not { } saves)
        {
            return;
        }
        notice.LoadFromJsonString(rules + """, "Links": [{ "Text": "LEGAL_PRIVACY", "LinkTag": "PrivacyPolicy" }, { "Text": "LEGAL_TERMS", "LinkTag": "Eula" }], "Update": { "NoticeDate": "2026-01-01" } }""");
        saves.Remove(notice.GetCurrentUpdateSaveKey());
        saves.Remove(LegalRequirementsManager.SaveKeys.LastShownConfigKey);
        FlowManager.Instance.TriggerAction("GO_TO_LEGAL", new() { [LegalView.NextActionKey] = ThisPage });
    }

    private void ShowGate(AgeGateChallengeType type, string flowAction)
    {
        var gate = new AgeGateBuilder { ChallengeType = type, FlowAction = flowAction, ForceBuilderChallengeType = true };
        foreach (var (key, value) in new Dictionary<string, object>
        {
            [ShapeImageChallenge.Keys.ImageShapeGate] = Resources.Load<Texture>("Icon"),
            [ShapeImageChallenge.Keys.MaskShapeGate] = Resources.Load<Texture>("Sprites/Circle"),
            [ExitGateImageChallenge.Keys.AppName] = "Hound Squad",
            [DropdownChallenge.AgeRange] = 100,
            [DropdownChallenge.MinimumAge] = 18,
        })
        {
            gate.ChallengeParameters[key] = value;
        }
        gate.Closed += result => m_Result.Value = $"{type}: {result}";
        gate.ShowAgeGate();
    }

    private void Add(string name, Action open)
    {
        var copy = Instantiate(m_Template.SceneObject, m_Template.Transform.Parent);
        copy.Name = name;
        copy.SetActive(true);
        var button = copy.GetComponent<ZUIButton>();
        button.Text.Value = name;
        button.Released += _ => open();
    }
}
