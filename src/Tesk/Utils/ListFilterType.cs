namespace Tesk.Utils;

/// <summary>Whether a list names what is left out or what is let through.</summary>
public enum ListFilterType
{
    Blacklist = 0,
    Whitelist = 1,
}
