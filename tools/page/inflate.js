// Decompresses gzip files, for browsers without DecompressionStream (Safari before 16.4, Firefox before 113).
function inflate(from) {
    const to = new Uint8Array(new DataView(from.buffer, from.byteOffset).getUint32(from.length - 4, true));
    let position = 10, written = 0, bitBuffer = 0, bitCount = 0; // the size of a gzip header without optional fields, as our files have
    const readBits = count => {
        while (bitCount < count) {
            bitBuffer |= from[position++] << bitCount;
            bitCount += 8;
        }
        const value = bitBuffer & (1 << count) - 1;
        bitBuffer >>>= count;
        bitCount -= count;
        return value;
    };
    // A Huffman table: the number of codes of each length, and the symbols in the order of their codes.
    const buildTree = lengths => {
        const counts = new Uint16Array(16), next = new Uint16Array(16), symbols = new Uint16Array(lengths.length);
        for (const length of lengths) ++counts[length];
        counts[0] = 0;
        for (let i = 1; i < 16; ++i) next[i] = next[i - 1] + counts[i - 1];
        lengths.forEach((length, symbol) => { if (length) symbols[next[length]++] = symbol; });
        return {counts, symbols};
    };
    const readSymbol = ({counts, symbols}) => {
        for (let code = 0, first = 0, index = 0, length = 1; length < 16; ++length) {
            if (!bitCount) {
                bitBuffer = from[position++];
                bitCount = 8;
            }
            code |= bitBuffer & 1;
            bitBuffer >>>= 1;
            --bitCount;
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
    const distanceBits = Array.from({length: 30}, (_, i) => Math.max(0, (i >> 1) - 1)), distanceBases = base(distanceBits, 1);
    for (let isLast = 0; !isLast;) {
        isLast = readBits(1);
        const kind = readBits(2);
        if (kind === 0) {
            bitBuffer = bitCount = 0;
            const size = from[position] | from[position + 1] << 8;
            to.set(from.subarray(position + 4, position + 4 + size), written);
            position += 4 + size;
            written += size;
            continue;
        }
        let literals, distances;
        if (kind === 1) {
            literals = buildTree(Array.from({length: 288}, (_, i) => i < 144 ? 8 : i < 256 ? 9 : i < 280 ? 7 : 8));
            distances = buildTree(Array(30).fill(5));
        } else {
            const literalCount = readBits(5) + 257, totalCount = literalCount + readBits(5) + 1, codeLengths = Array(19).fill(0);
            for (let i = 0, codeCount = readBits(4) + 4; i < codeCount; ++i) codeLengths[[16, 17, 18, 0, 8, 7, 9, 6, 10, 5, 11, 4, 12, 3, 13, 2, 14, 1, 15][i]] = readBits(3);
            const codeTree = buildTree(codeLengths), allLengths = [];
            while (allLengths.length < totalCount) {
                const next = readSymbol(codeTree);
                if (next < 16) allLengths.push(next);
                else for (let value = next === 16 ? allLengths[allLengths.length - 1] : 0, times = next === 16 ? 3 + readBits(2) : next === 17 ? 3 + readBits(3) : 11 + readBits(7); times; --times) allLengths.push(value);
            }
            literals = buildTree(allLengths.slice(0, literalCount));
            distances = buildTree(allLengths.slice(literalCount));
        }
        for (let next; (next = readSymbol(literals)) !== 256;) {
            if (next < 256) {
                to[written++] = next;
                continue;
            }
            const end = written + lengths[next - 257] + readBits(lengthBits[next - 257]), distanceSymbol = readSymbol(distances), distance = distanceBases[distanceSymbol] + readBits(distanceBits[distanceSymbol]);
            for (; written < end; ++written) to[written] = to[written - distance];
        }
    }
    if (written !== to.length) throw new Error('the file is damaged');
    return to;
}
