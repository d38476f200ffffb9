import type { StyleName } from '../art/artwork';
import type { Picture } from '../art/pictures';
import type { Person } from '../core/people';

export type Work = {
  id: string;
  authorId: string;
  title: string;
  picture: Picture;
  style?: StyleName;
  tags: string[];
  status: 'DRAFT' | 'PENDING' | 'REJECTED' | 'PUBLISHED' | 'ARCHIVED';
  rejectReason: string | null;
  /** The draft that holds the work, from which alone it can then be published. */
  draftPostId: string | null;
  sourceTaskId: string | null;
  templateId: string | null;
  prompt: string | null;
  communityId: string | null;
  commentsEnabled: boolean;
  createdAt: number;
  publishedAt: number | null;
};

export type Comment = {
  id: string;
  authorId: string;
  content: string;
  /** The root comment that this one stands under. */
  parentId?: string;
  replyToUserId?: string;
  createdAt: number;
  likedBy: Set<string>;
};

export type Post = {
  id: string;
  authorId: string;
  communityId: string | null;
  title: string | null;
  content: string;
  images: Picture[];
  workIds: string[];
  /** What is kept of the source outlives it. */
  source: { id: string; authorId: string; title: string | null; contentPreview: string } | null;
  tags: string[];
  status: 'PUBLISHED' | 'DRAFT';
  pinned: boolean;
  commentsEnabled: boolean;
  createdAt: number;
  comments: Comment[];
  /** People we know by name; `strangers` adds those whom nobody looks up. */
  likedBy: Set<string>;
  savedBy: Set<string>;
  strangers: { likes: number; saves: number; reblogs: number };
};

/** What people published, and how more is added. */
export type GalleryRecords = {
  works: Map<string, Work>;
  posts: Map<string, Post>;
  /** Those who write and draw. */
  members: Person[];
  /** Those who only like and comment. */
  crowd: Person[];
  /** The ids of those who follow a person. */
  followers: (personId: string) => string[];
  newId: (kind: string) => string;
  addWork: (fields: Partial<Work> & Pick<Work, 'authorId' | 'title' | 'picture'>) => Work;
  addPost: (fields: Partial<Post> & Pick<Post, 'authorId'>) => Post;
};
