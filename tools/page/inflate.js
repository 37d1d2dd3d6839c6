// Unpacks what gzip has packed, for browsers that cannot do it themselves (Safari before 16.4, Firefox before 113).
function inflate(from) {
    const to = new Uint8Array(new DataView(from.buffer, from.byteOffset).getUint32(from.length - 4, true));
    let at = 10, out = 0, held = 0, count = 0; // our files have the shortest head
    const bits = wanted => {
        while (count < wanted) {
            held |= from[at++] << count;
            count += 8;
        }
        const value = held & (1 << wanted) - 1;
        held >>>= wanted;
        count -= wanted;
        return value;
    };
    // For every length of a code: how many there are; and the symbols in the order of their codes.
    const tree = lengths => {
        const counts = new Uint16Array(16), next = new Uint16Array(16), symbols = new Uint16Array(lengths.length);
        for (const length of lengths) ++counts[length];
        counts[0] = 0;
        for (let i = 1; i < 16; ++i) next[i] = next[i - 1] + counts[i - 1];
        lengths.forEach((length, symbol) => { if (length) symbols[next[length]++] = symbol; });
        return {counts, symbols};
    };
    const symbol = ({counts, symbols}) => {
        for (let code = 0, first = 0, index = 0, length = 1; length < 16; ++length) {
            if (!count) {
                held = from[at++];
                count = 8;
            }
            code |= held & 1;
            held >>>= 1;
            --count;
            if (code - first < counts[length]) return symbols[index + code - first];
            index += counts[length];
            first = first + counts[length] << 1;
            code <<= 1;
        }
        throw new Error('the file is damaged');
    };
    const base = (extra, first) => extra.map(bit => (first += 1 << bit) - (1 << bit));
    const lengthBits = [0, 0, 0, 0, 0, 0, 0, 0, 1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 3, 4, 4, 4, 4, 5, 5, 5, 5, 0], lengths = base(lengthBits, 3);
    lengths[28] = 258;
    const wayBits = Array.from({length: 30}, (_, i) => Math.max(0, (i >> 1) - 1)), ways = base(wayBits, 1);
    for (let isLast = 0; !isLast;) {
        isLast = bits(1);
        const kind = bits(2);
        if (kind === 0) {
            held = count = 0;
            const size = from[at] | from[at + 1] << 8;
            to.set(from.subarray(at + 4, at + 4 + size), out);
            at += 4 + size;
            out += size;
            continue;
        }
        let letters, distances;
        if (kind === 1) {
            letters = tree(Array.from({length: 288}, (_, i) => i < 144 ? 8 : i < 256 ? 9 : i < 280 ? 7 : 8));
            distances = tree(Array(30).fill(5));
        } else {
            const letterCount = bits(5) + 257, all = letterCount + bits(5) + 1, known = Array(19).fill(0);
            for (let i = 0, most = bits(4) + 4; i < most; ++i) known[[16, 17, 18, 0, 8, 7, 9, 6, 10, 5, 11, 4, 12, 3, 13, 2, 14, 1, 15][i]] = bits(3);
            const code = tree(known), found = [];
            while (found.length < all) {
                const next = symbol(code);
                if (next < 16) found.push(next);
                else for (let value = next === 16 ? found[found.length - 1] : 0, times = next === 16 ? 3 + bits(2) : next === 17 ? 3 + bits(3) : 11 + bits(7); times; --times) found.push(value);
            }
            letters = tree(found.slice(0, letterCount));
            distances = tree(found.slice(letterCount));
        }
        for (let next; (next = symbol(letters)) !== 256;) {
            if (next < 256) {
                to[out++] = next;
                continue;
            }
            const end = out + lengths[next - 257] + bits(lengthBits[next - 257]), far = symbol(distances), way = ways[far] + bits(wayBits[far]);
            for (; out < end; ++out) to[out] = to[out - way];
        }
    }
    if (out !== to.length) throw new Error('the file is damaged');
    return to;
}
