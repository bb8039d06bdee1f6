using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.UI.Components.Text;

namespace ZARQ.UI.Texts;

/// <summary>Gives letters that stand together one size: the smallest that any of them needs.</summary>
public sealed class BoundedTextNormalizer : SceneComponent
{
    [Authored]
    private List<BoundedText> m_BoundedTextsToNormalize = [];

    private readonly List<WorldText> m_TextLabels = [];
    private readonly List<LocalizedTextShadows> m_TextShadows = [];

    public event Action NormalizeTextDone;

    /// <summary>The largest number there is while there are none.</summary>
    public float GetSmallestFontSize() => m_TextLabels.Select(static label => label.CharacterSize).Append(float.MaxValue).Min();

    protected override void OnFirstFrame()
    {
        if (m_BoundedTextsToNormalize.Count > 1)
        {
            FeedTextLabelList();
            StartRoutine(NormalizeTextOnNextFrame());
        }
    }

    protected override void OnDestroyed() => NormalizeTextDone = null;

    private void FeedTextLabelList()
    {
        foreach (var text in m_BoundedTextsToNormalize)
        {
            if (text.GetComponent<WorldText>() is { } label)
            {
                m_TextLabels.Add(label);
            }
            if (text is LocalizedTextShadows shadows)
            {
                m_TextShadows.Add(shadows);
            }
        }
    }

    // Each label has to find its own size first.
    private IEnumerator NormalizeTextOnNextFrame()
    {
        yield return new WaitEndOfFrame();
        var size = GetSmallestFontSize();
        m_TextLabels.ForEach(label => label.CharacterSize = size);
        m_TextShadows.ForEach(static shadows => shadows.SetShadow());
        Guard.Raise(NormalizeTextDone);
    }
}
