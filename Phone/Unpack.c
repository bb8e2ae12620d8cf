// Unpacks the program and the first content. LZMA makes them a third smaller than what browsers can unpack by themselves;
// the ways to write it are many, this reads just the one that `pack` uses.
typedef unsigned char Byte;
// Stays between 31 and 2017, because the steps of a 32nd round down to nothing there. So neither
// bit ever becomes impossible.
typedef unsigned short Chance;  // of a 0, out of 2048
typedef unsigned Number;

// The reader's place in the packed bytes, shared by all functions below. Unpack sets it anew, so
// only one unpacking can run at a time.
static const Byte *from, *fromEnd;
static Number range, code;

// Keeps range at 2^24 or more before a bit is read. One byte is enough, since no single bit
// shrinks range by more than 8 binary places. Behind the end it reads zeros.
static void Refill(void) {
    if (range >= 1u << 24) return;
    range <<= 8;
    code = code << 8 | (from < fromEnd ? *from++ : 0);
}

static Number Bit(Chance* chance) {
    Refill();
    // Splits range by the chance of a 0: the lower part means 0, the upper 1. From 1024 the chance
    // goes to 1056 after a 0 and to 992 after a 1.
    const Number bound = (range >> 11) * *chance;
    if (code < bound) {
        range = bound;
        *chance += (2048 - *chance) >> 5;
        return 0;
    }
    range -= bound;
    code -= bound;
    *chance -= *chance >> 5;
    return 1;
}

// Each bit's chance depends on the bits before it. The leading 1 keeps "0" and "00" apart: the
// bits 1, 0, 1 use chances 1, 3 and 6, and 13 - 8 gives 5.
static Number Bits(Chance* chances, int count) {
    Number found = 1;
    for (int i = 0; i < count; ++i) found = found << 1 | Bit(chances + found);
    return found - (1u << count);
}

// Walks the same kind of tree, but the first bit is the lowest: 1, 1, 0 gives 3 where Bits gives
// 6.
static Number LowestFirst(Chance* chances, int count) {
    Number found = 1, result = 0;
    for (int i = 0; i < count; ++i) {
        const Number bit = Bit(chances + found);
        found = found << 1 | bit;
        result |= bit << i;
    }
    return result;
}

// For bits that are as often 0 as 1: range is halved and no chance is learnt.
static Number EvenBits(int count) {
    Number result = 0;
    while (count-- > 0) {
        Refill();
        range >>= 1;
        const Number bit = code >= range;
        if (bit) code -= range;
        result = result << 1 | bit;
    }
    return result;
}

struct Length {
    Chance IsLonger, IsLongest, Short[4][8], Longer[4][8], Longest[256];
};
// Short lengths cost the fewest bits: 0 to 7, 8 to 15, then 16 to 271. Unpack adds 2, the shortest
// copy.
static Number ReadLength(struct Length* length, Number place) {
    if (!Bit(&length->IsLonger)) return Bits(length->Short[place], 3);
    if (!Bit(&length->IsLongest)) return 8 + Bits(length->Longer[place], 3);
    return 16 + Bits(length->Longest, 8);
}

// Unpack fills this as one long row of chances, so no member of another type may join it.
static struct {
    Chance Literal[8][0x300], IsMatch[12][4], IsRepeat[12], IsNotLast[12], IsNotSecond[12], IsNotThird[12], IsLong[12][4];
    Chance Slot[4][64], Distance[115], Align[16];
    struct Length Match, Repeat;
} chances;

// False for what nobody has packed so.
__attribute__((export_name("unpack"))) int Unpack(const Byte* packed, Number packedSize, Byte* to, Number size) {
    for (Chance* each = (Chance*)&chances; each < (Chance*)(&chances + 1); ++each) *each = 1024;
    // The first byte is skipped and the next four fill code, so packed must hold at least five.
    from = packed + 1;
    fromEnd = packed + packedSize;
    range = ~0u;
    code = 0;
    for (int i = 0; i < 4; ++i) code = code << 8 | *from++;

    // State tells what came before: below 7 the last step was a single byte, from 7 on a copy. The
    // four distances are kept one too small, so 0 means the byte just before.
    Number state = 0, last = 0, second = 0, third = 0, fourth = 0;
    for (Number at = 0; at < size;) {
        const Number place = at & 3;
        if (!Bit(&chances.IsMatch[state][place])) {
            // The top three bits of the byte before choose the table: after 'a', 0x61, it is table
            // 3.
            Chance* literal = chances.Literal[at ? to[at - 1] >> 5 : 0];
            Number symbol = 1;
            // After a copy, the byte that would have continued it is a good guess at this one. Its
            // bits choose the chances until the first one differs; the rest is read the plain way.
            if (state >= 7) {
                for (Number expected = to[at - last - 1]; symbol < 0x100;) {
                    const Number likely = expected >> 7 & 1, bit = Bit(literal + ((1 + likely) << 8) + symbol);
                    expected <<= 1;
                    symbol = symbol << 1 | bit;
                    if (bit != likely) break;
                }
            }
            while (symbol < 0x100) symbol = symbol << 1 | Bit(literal + symbol);
            to[at++] = (Byte)symbol;
            state = state < 4 ? 0 : state < 10 ? state - 3 : state - 6;
            continue;
        }
        Number length;
        if (Bit(&chances.IsRepeat[state])) {
            if (!Bit(&chances.IsNotLast[state])) {
                if (!Bit(&chances.IsLong[state][place])) {
                    if (last >= at) return 0;
                    to[at] = to[at - last - 1];
                    ++at;
                    state = state < 7 ? 9 : 11;
                    continue;
                }
            } else {
                Number distance = second;
                if (Bit(&chances.IsNotSecond[state])) {
                    distance = third;
                    if (Bit(&chances.IsNotThird[state])) {
                        distance = fourth;
                        fourth = third;
                    }
                    third = second;
                }
                // The chosen distance moves to the front and those before it move back: 1, 2, 3, 4
                // with the third chosen becomes 3, 1, 2, 4.
                second = last;
                last = distance;
            }
            length = ReadLength(&chances.Repeat, place);
            state = state < 7 ? 8 : 11;
        } else {
            fourth = third;
            third = second;
            second = last;
            length = ReadLength(&chances.Match, place);
            state = state < 7 ? 7 : 10;
            // Copies of 2, 3 and 4 bytes have their own tables for the distance; longer ones share
            // the last.
            last = Bits(chances.Slot[length < 3 ? length : 3], 6);
            if (last >= 4) {
                const Number slot = last;
                const int count = (int)(slot >> 1) - 1;
                // A slot gives the two top bits and how many follow: slot 10 makes 2 << 4 = 32
                // with 4 more bits, so 32 to 47.
                last = (2 | (slot & 1)) << count;
                // Each slot's tree gets its own stretch of the table: slot 10 starts from 32 - 10
                // = 22. Slot 13 ends at 114, the last entry.
                if (slot < 14) last += LowestFirst(chances.Distance + last - slot, count);
                else {
                    // For far distances only the lowest four bits are worth learning; those above
                    // them are read evenly.
                    last += EvenBits(count - 4) << 4;
                    last += LowestFirst(chances.Align, 4);
                }
            }
        }
        length += 2;
        // Refuses a copy from before the start or past the end. Subtracting from size can't
        // overflow, while at + length could.
        if (last >= at || length > size - at) return 0;
        // Byte by byte, as source and target may overlap: a distance of 0 repeats the last byte
        // over the whole length.
        for (const Number end = at + length; at < end; ++at) to[at] = to[at - last - 1];
    }
    return 1;
}
