namespace Engine.Assets;

/// <summary>For small values that files write as one text, such as a date. After reading they do not change any more.</summary>
public interface IAuthoredText
{
    string Text { get; set; }
}
