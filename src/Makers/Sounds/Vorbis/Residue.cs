using System.Numerics;

namespace Nerith.Makers.Sounds;

/// <summary>
/// The fine shape of a spectrum: what is left when it is divided by its floor, in whole numbers. Each short part has a
/// class that says how large its numbers are, and with that the books that write them.
/// </summary>
sealed class Residue
{
    const int Lines = 16, ClassesPerWord = 2;

    /// <summary>The books of each class, coarse before fine.</summary>
    readonly Codebook[][] classes;
    readonly int[] firstBooks;
    readonly int length;
    readonly int partSize;
    readonly Codebook classBook;
    readonly int classBookNumber;

    public Residue(int size, int channels, List<Codebook> allBooks)
    {
        length = size * channels;
        partSize = Lines * channels;
        classes =
        [
            [], [new(1, 4, 1)], [new(1, 4, 1)], [new(2, 2, 1)], [new(4, 2, 1)], [new(8, 2, 1)],
            [new(16, 1, 1)], [new(16, 1, 33), new(16, 1, 1)]
        ];
        firstBooks = new int[classes.Length];
        for (var i = 0; i < classes.Length; i++)
        {
            firstBooks[i] = allBooks.Count;
            allBooks.AddRange(classes[i]);
        }
        classBookNumber = allBooks.Count;
        classBook = new Codebook((int)Math.Pow(classes.Length, ClassesPerWord), ClassesPerWord);
        allBooks.Add(classBook);
    }

    public void Put(ReadOnlySpan<short> numbers, BitWriter? writer)
    {
        Span<int> rest = stackalloc int[length];
        for (var i = 0; i < length; i++)
            rest[i] = numbers[i];
        Span<int> kinds = stackalloc int[length / partSize];
        for (var i = 0; i < kinds.Length; i++)
            kinds[i] = ClassOf(numbers.Slice(i * partSize, partSize));

        for (var pass = 0; pass < classes[^1].Length; pass++)
            for (var i = 0; i < kinds.Length; i++)
            {
                if (pass == 0 && i % ClassesPerWord == 0)
                    classBook.Put(kinds[i] * classes.Length + kinds[i + 1], writer);
                if (pass < classes[kinds[i]].Length)
                    classes[kinds[i]][pass].Put(rest.Slice(i * partSize, partSize), writer);
            }
    }

    public void WriteTo(BitWriter writer)
    {
        // Type 2: the channels' lines in turn.
        writer.Write(2, 16);
        writer.Write(0, 24);
        writer.Write((uint)length, 24);
        writer.Write((uint)partSize - 1, 24);
        writer.Write((uint)classes.Length - 1, 6);
        writer.Write((uint)classBookNumber, 8);
        foreach (var books in classes)
        {
            writer.Write((1u << books.Length) - 1, 3);
            writer.Write(false);
        }
        for (var i = 0; i < classes.Length; i++)
            for (var pass = 0; pass < classes[i].Length; pass++)
                writer.Write((uint)(firstBooks[i] + pass), 8);
    }

    static int ClassOf(ReadOnlySpan<short> part)
    {
        var most = 0;
        var filled = 0;
        foreach (var number in part)
        {
            most = Math.Max(most, Math.Abs((int)number));
            filled += number == 0 ? 0 : 1;
        }
        // Among small numbers it matters how many are none at all.
        return most switch
        {
            0 => 0,
            1 => filled * 6 <= part.Length ? 1 : 2,
            _ => Math.Min(7, 2 + BitOperations.Log2((uint)most - 1) + 1)
        };
    }
}
