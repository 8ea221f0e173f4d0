using System.Globalization;

namespace Packer.Art;

/// <summary>Reads the lists of numbers and letters that drawings pack as tightly as they can: "M-3.5.5l1-2".</summary>
ref struct NumberReader(ReadOnlySpan<char> text)
{
    ReadOnlySpan<char> m_Rest = text;

    /// <summary>What hasn't been read yet, for the one who has to say what is wrong.</summary>
    public readonly string Rest => m_Rest.Length > 20 ? $"{m_Rest[..20]}..." : m_Rest.ToString();

    public bool IsAtEnd
    {
        get
        {
            SkipSeparators();
            return m_Rest.IsEmpty;
        }
    }

    /// <summary>Reads a letter, if one comes next.</summary>
    public bool TryLetter(out char letter)
    {
        letter = IsAtEnd ? default : m_Rest[0];
        if (!char.IsAsciiLetter(letter))
            return false;
        m_Rest = m_Rest[1..];
        return true;
    }

    public float Number()
    {
        SkipSeparators();
        int length = Length();
        if (!float.TryParse(m_Rest[..length], NumberStyles.Float, CultureInfo.InvariantCulture, out float number) || !float.IsFinite(number))
            throw new FormatException($"a number is missing before '{Rest}'");
        m_Rest = m_Rest[length..];
        return number;
    }

    public Vector2 Point() => new(Number(), Number());

    /// <summary>Reads a 0 or 1, which the next number may follow without a gap.</summary>
    public bool Flag()
    {
        if (IsAtEnd || m_Rest[0] is not ('0' or '1'))
            throw new FormatException($"a 0 or 1 is missing before '{Rest}'");
        bool flag = m_Rest[0] == '1';
        m_Rest = m_Rest[1..];
        return flag;
    }

    void SkipSeparators() => m_Rest = m_Rest.TrimStart(" \t\r\n,");

    readonly int Length()
    {
        int at = 0;
        bool hasPoint = false, hasExponent = false;
        for (; at < m_Rest.Length; at++)
        {
            char c = m_Rest[at];
            if (char.IsAsciiDigit(c))
                continue;
            if (c is '+' or '-' && (at == 0 || m_Rest[at - 1] is 'e' or 'E'))
                continue;
            if (c == '.' && !hasPoint && !hasExponent)
                hasPoint = true;
            else if (c is 'e' or 'E' && !hasExponent && at > 0)
                hasExponent = true;
            else
                break;
        }
        return at;
    }
}
