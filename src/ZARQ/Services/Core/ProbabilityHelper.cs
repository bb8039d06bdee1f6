using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;

namespace ZARQ.Services.Core;

/// <summary>Draws one of several by their weight.</summary>
public static class ProbabilityHelper
{
    [System.Serializable]
    public class ProbabilityElement<T>
    {
        public T m_ProbabilityClass;
        public float m_Probability;
    }

    public static T GetRandomValue<T>(List<ProbabilityElement<T>> elements, T defaultValue)
    {
        var drawn = SharedRandom.Range(0, elements.Aggregate(0f, static (total, element) => total + element.m_Probability));
        var sum = 0f;
        foreach (var element in elements)
        {
            sum += element.m_Probability;
            if (sum >= drawn)
            {
                return element.m_ProbabilityClass;
            }
        }
        return defaultValue;
    }
}
