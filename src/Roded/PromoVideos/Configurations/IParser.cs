using System.Collections;

namespace Roded.PromoVideos.Configurations;

/// <summary>A part of the configuration that fills itself.</summary>
public interface IParser
{
    void Parse(Hashtable values);
}
